/*
 * Converts single config values between text and memory, choosing the conversion at run time from
 * the value's type description. Enumerations, floats, durations and dates have rules of their own
 * here, and types without such a rule go to the description's own Read and Write. Reading never
 * reports failure to the caller but falls back to a substitute value, so map keys must go through
 * ParseKey, which can refuse a text.
 */
#include "framework/serializer/ConfigValue.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "framework/utils/EnumFactory.h"
#include "framework/utils/Numbers.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

using namespace Engine;

// A negative number also means the default, and more than 15 decimals are cut to 15: "3" gives 3,
// "-4" gives 2, "20" gives 15.
int FloatFormat::ParseRoundFormat(std::string_view format) {
    int32_t places = -1;
    TrySafeParseToInt(format, places);
    return places < 0 ? DefaultRound : std::min(places, 15);
}

// Rounds on reading too, so a file can't bring in more decimals than the format allows: "1.239"
// gives 1.24 without a format and 1.2 with the format "1".
float FloatFormat::ParseValue(std::string_view text, std::string_view format) {
    float value = 0;
    TrySafeParseToFloat(text, value);
    return float(RoundToPlaces(value, ParseRoundFormat(format)));
}

std::string FloatFormat::SerializeValue(float value, std::string_view format) {
    return NumberText(RoundToPlaces(value, ParseRoundFormat(format)), 15);
}

namespace {

constexpr std::string_view DayPattern = "yyyy-MM-dd", MinutePattern = "yyyy-MM-dd HH-mm";
constexpr int FirstWrittenYear = 1900;

// The longer pattern is tried first. "2024-05-01 18-30" matches it, while "2024-05-01" has no time
// and is read by the second attempt.
DateTime ParseDate(std::string_view text) {
    DateTime date;
    if (!DateTime::TryParse(text, MinutePattern, date)) DateTime::TryParse(text, DayPattern, date);
    return date;
}

std::optional<std::string> SerializeDate(DateTime date, std::string_view format) {
    // No text tells the caller that there is no date worth writing. An unset date with the year 1
    // ends here.
    if (date.Parts().Year < FirstWrittenYear) return std::nullopt;
    return date.ToText(format.empty() ? MinutePattern : format);
}

// The function's try block covers the conversions to a duration as well, so an Error from any of
// them gives a zero duration.
TimeDelta ParseDuration(std::string_view text, std::string_view format) try {
    TimeDelta time;
    if (format == TimeDeltaFormat::Complex || format == TimeDeltaFormat::ComplexSeconds) {
        TimeDelta::TryParse(text, time);
        return time;
    }
    // The number is rounded to two decimals before its unit is applied: "1.239" in seconds becomes
    // 1.24 s.
    float number = FloatFormat::ParseValue(text, {});
    if (format == TimeDeltaFormat::Ms) return TimeDelta::FromMsLong(1) * number;
    if (format == TimeDeltaFormat::Min) return TimeDelta::FromMin(number);
    if (format == TimeDeltaFormat::Sec || format.empty()) return TimeDelta::FromSec(number);
    // Hours are what remains, so an unknown format name is read as hours too. SerializeDuration
    // ends the same way, and the order of units in both must stay in step.
    return TimeDelta::FromHours(number);
} catch (const Error&) {
    return {};  // the number is too large for a duration
}

std::string SerializeDuration(TimeDelta time, std::string_view format) {
    if (format == TimeDeltaFormat::Complex) return TimeDelta::ToComplexString(time);
    if (format == TimeDeltaFormat::ComplexSeconds) return TimeDelta::ToSecondsString(time);
    if (format == TimeDeltaFormat::Ms) return ToText(time.MsLong());
    if (format == TimeDeltaFormat::Min) return FloatFormat::SerializeValue(time.Minutes(), {});
    if (format == TimeDeltaFormat::Sec || format.empty()) return FloatFormat::SerializeValue(time.Sec(), {});
    return FloatFormat::SerializeValue(time.Hours(), {});
}

// Leaves a trace of each name that can't be read and returns nothing, so that the caller picks the
// substitute.
std::optional<int64_t> ReadEnum(const ValueType& type, std::string_view text) {
    std::optional<int64_t> read = type.Names()->Read(text, type.Names()->InConfigs == EnumTable::AsDeclared);
    if (!read) EnumParseException::Trace(text, type.Id);
    return read;
}

int64_t ParseEnum(const ValueType& type, std::string_view text) {
    const EnumTable& names = *type.Names();
    // The fallbacks form a chain: an empty text takes IfEmpty, then IfUnreadable, then Default.
    // With Default 0, IfUnreadable 5 and no IfEmpty, both an empty text and an unknown name give
    // 5.
    int64_t unreadable = names.IfUnreadable.value_or(names.Default);
    if (text.empty()) return names.IfEmpty.value_or(unreadable);
    return ReadEnum(type, text).value_or(unreadable);
}

}  // namespace

void ParseValue(const ValueType& type, std::string_view text, std::string_view format, void* value) {
    // Sets 0 after a failed parse, whatever the parser has left in the number.
    auto whole = [&]<class T>(bool (*parse)(std::string_view, T&)) {
        T& number = *static_cast<T*>(value);
        if (!parse(text, number)) number = 0;
    };
    // The enumeration's number goes back through Read as text, so this code needn't know how wide
    // the enumeration is in memory. Kind is tested before the type ids.
    if (type.Kind == ValueKind::Enum)
        type.Read(ToText(ParseEnum(type, text)), {}, value);
    else if (type.Id == typeid(int32_t))
        whole(TrySafeParseToInt);
    else if (type.Id == typeid(float))
        *static_cast<float*>(value) = FloatFormat::ParseValue(text, format);
    else if (type.Id == typeid(bool))
        *static_cast<bool*>(value) = EqualsIgnoringCase(Trim(text), "true");
    else if (type.Id == typeid(TimeDelta))
        *static_cast<TimeDelta*>(value) = ParseDuration(text, format);
    else if (type.Id == typeid(DateTime))
        *static_cast<DateTime*>(value) = ParseDate(text);
    else if (type.Id == typeid(int64_t))
        whole(TrySafeParseToLong);
    else if (type.Id == typeid(uint32_t))
        whole(TrySafeParseToUint);
    else if (type.Id == typeid(uint64_t))
        whole(TrySafeParseToUlong);
    else
        type.Read(text, format, value);
}

bool ParseKey(const ValueType& type, std::string_view text, std::string_view format, void* key) {
    // The name is checked before anything is written, so a refused key stays as it was. ParseValue
    // then reads the name a second time.
    if (text.empty() || (type.Kind == ValueKind::Enum && !ReadEnum(type, text))) return false;
    ParseValue(type, text, format, key);
    return true;
}

std::optional<std::string> SerializeValue(const ValueType& type, const void* value, std::string_view format) {
    if (type.Kind == ValueKind::Enum) {
        std::string name = type.Write(value, {});
        // Tables marked SmallLetters are written in lower case, so a name "Gold" becomes "gold".
        return type.Names()->InConfigs == EnumTable::SmallLetters ? ToLower(name) : name;
    }
    if (type.Id == typeid(float))
        return FloatFormat::SerializeValue(*static_cast<const float*>(value), format);
    if (type.Id == typeid(TimeDelta)) return SerializeDuration(*static_cast<const TimeDelta*>(value), format);
    if (type.Id == typeid(DateTime)) return SerializeDate(*static_cast<const DateTime*>(value), format);
    return type.Write(value, format);
}

}  // namespace Tarvik
