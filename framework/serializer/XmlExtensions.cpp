/*
 * Turns attribute texts into typed values and back, through overloads of ReadAttribute and
 * AttributeText that the header's templates pick by the type of the value. A reader reports an
 * unreadable text by returning false, and GetAttrValue then falls back to the caller's value. The
 * functions for whole elements at the end build on these, except that a required text throws
 * instead.
 */
#include "framework/serializer/XmlExtensions.h"

#include "engine/core/Text.h"
#include "framework/utils/EnumFactory.h"
#include "framework/utils/Numbers.h"

namespace Tarvik {

using namespace Engine;

// ---- Text forms

bool ReadAttribute(std::string_view text, bool& value) {
    // The value is false both for "false" and for an unreadable text; only the returned flag tells
    // them apart.
    value = EqualsIgnoringCase(Trim(text), "true");
    return value || EqualsIgnoringCase(Trim(text), "false");
}
std::string AttributeText(const bool& value) {
    return ToText(value);
}

#define NUMBER(T, Parse)                                  \
    bool ReadAttribute(std::string_view text, T& value) { \
        return Parse(text, value);                        \
    }                                                     \
    std::string AttributeText(const T& value) {           \
        return ToText(value);                             \
    }
NUMBER(int32_t, TrySafeParseToInt)
NUMBER(uint32_t, TrySafeParseToUint)
NUMBER(int64_t, TrySafeParseToLong)
NUMBER(uint64_t, TrySafeParseToUlong)
#undef NUMBER

template <class T>
static bool ReadReal(std::string_view text, T& value, bool (*parse)(std::string_view, T&)) {
    if (parse(text, value)) return true;
    // Reached when the usual parser refuses the text. The names below have to match in case,
    // unlike those of the flags above.
    std::string_view bare = Trim(text);
    constexpr T Endless = std::numeric_limits<T>::infinity();
    for (auto [name, special] : {std::pair("NaN", std::numeric_limits<T>::quiet_NaN()),
                                 {"Infinity", Endless},
                                 {"-Infinity", -Endless}})
        if (bare == name) return value = special, true;
    return false;
}
bool ReadAttribute(std::string_view text, float& value) {
    return ReadReal(text, value, TrySafeParseToFloat);
}
bool ReadAttribute(std::string_view text, double& value) {
    return ReadReal(text, value, TrySafeParseToDouble);
}
std::string AttributeText(const float& value) {
    // These spellings are the ones that ReadReal looks for, so special values can be read back.
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    std::string text = NumberText(value, 7);
    std::ranges::replace(text, 'e', 'E');
    return text;
}

bool ReadAttribute(std::string_view text, std::string& value) {
    value = text;
    return true;
}
std::string AttributeText(const std::string& value) {
    return value;
}

bool ReadAttribute(std::string_view text, DateTime& value) {
    int64_t seconds;
    // A whole number counts as seconds since 1970, the form that AttributeText writes. Other texts
    // are tried first with a time of day, then as a bare date.
    if (!TrySafeParseToLong(text, seconds))
        return DateTime::TryParse(text, "yyyy-MM-dd HH-mm", value) ||
               DateTime::TryParse(text, "yyyy-MM-dd", value);
    value = DateTime::FromUnix(seconds);
    return true;
}
std::string AttributeText(const DateTime& value) {
    return ToText(value.ToUnix());
}

bool ReadAttribute(std::string_view text, TimeDelta& value) {
    int64_t ms;
    // A number with no unit is taken as milliseconds, so "1500" means one and a half seconds.
    if (!TrySafeParseToLong(text, ms)) return TimeDelta::TryParse(text, value);
    value = TimeDelta::FromMsLong(ms);
    return true;
}
std::string AttributeText(const TimeDelta& value) {
    return ToText(value.MsLong());
}

bool ReadAttribute(std::string_view text, SystemLanguage& value) {
    return EnumFactory<SystemLanguage>::TryParse(text, value);
}
std::string AttributeText(const SystemLanguage& value) {
    return EnumFactory<SystemLanguage>::ConvertToString(value);
}

// ---- Whole elements

std::string GetNotEmptyStringAttr(XmlNode node, std::string_view name) {
    std::string_view text = node.Attribute(name).value_or("");
    if (text.empty()) throw Error("GetNotEmptyStringAttr: string attribute wrong(" + std::string(name) + ")");
    return std::string(text);
}

std::vector<std::string> LoadNodeList(XmlNode node, std::string_view name, std::string_view attribute) {
    std::vector<std::string> list;
    // The first bad child ends the whole reading by its exception, so no partial list is returned.
    for (XmlNode child : node.Children(name)) list.push_back(GetNotEmptyStringAttr(child, attribute));
    return list;
}

Vec2 CreateVectorFromNode(XmlNode node) {
    // A missing or unreadable coordinate counts as 0, so an absent element gives the zero vector.
    return {GetAttrValue(node, "x", 0.f), GetAttrValue(node, "y", 0.f)};
}
void SaveVectorToNode(const Vec2& vector, XmlNode element) {
    AddAttrValue(element, "x", vector.X);
    AddAttrValue(element, "y", vector.Y);
}

}  // namespace Tarvik
