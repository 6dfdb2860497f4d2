/*
 * Moves records to and from JSON and reads single members of a parsed answer. Reading parses the
 * text into a tree, renames the type key if asked and lets the engine fill the record; writing
 * starts from the engine's text and renames in reverse. ToJObject throws on bad input, while
 * TryRead and TokenizeStateJson turn a throw into a log entry and a return value. The
 * JsonExtensions getters fall back to a default instead.
 */
#include "framework/utils/JsonSerializer.h"

#include "framework/logger/Log.h"
#include "framework/utils/Numbers.h"

namespace Tarvik {

using Engine::Json;

static constexpr std::string_view OwnTypeKey = "$type", CloudTypeKey = "__type";

// Walks the whole tree, so records nested in lists and members are renamed too. Keys alone are
// compared: a text value "__type" stays.
static void RenameMembers(Json& json, std::string_view from, std::string_view to) {
    if (json.IsList())
        for (Json& item : json.GetItems()) RenameMembers(item, from, to);
    if (!json.IsObject()) return;
    for (Engine::JsonMember& member : json.GetMembers()) {
        if (member.Key == from) member.Key = to;
        RenameMembers(member.Value, from, to);
    }
}

// Takes both type keys, as the rename leaves "$type" alone. After a failure `object` may be partly
// filled, which is why TryParse replaces it.
bool IJsonSerializer::TryRead(std::string_view json, const Engine::Type& type, void* object) const {
    try {
        Read(json, true, type, object);
        return true;
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        return false;
    }
}

Json LibraryJsonSerializer::ToJObject(std::string_view json, bool replaceTypePropertyName) {
    Json token = Json::Parse(json);
    if (!token.IsObject()) throw Engine::Error("JSON: an object is expected, not a list or a single value");
    if (replaceTypePropertyName) RenameMembers(token, CloudTypeKey, OwnTypeKey);
    return token;
}

void LibraryJsonSerializer::Read(std::string_view json, bool replaceTypePropertyName,
                                 const Engine::Type& type, void* object) const {
    Engine::ReadJson(ToJObject(json, replaceTypePropertyName), type, object);
}

std::string LibraryJsonSerializer::Write(const Engine::Type& type, const void* object,
                                         bool replaceTypePropertyName) const {
    std::string text = Engine::ToJsonText(type, object, _style);
    if (!replaceTypePropertyName) return text;
    // The rename works on a parsed tree, not on the text, so the same letters inside a value
    // survive. It costs a second parse and write.
    Json token = Json::Parse(text);
    RenameMembers(token, OwnTypeKey, CloudTypeKey);
    return token.ToText(_style);
}

bool LibraryJsonUtils::IsValidJson(std::string_view rawJson) {
    return (rawJson.starts_with('{') && rawJson.ends_with('}')) ||
           (rawJson.starts_with('[') && rawJson.ends_with(']'));
}

JsonTokenizeResult LibraryJsonUtils::TokenizeStateJson(std::string_view json, bool replaceTypePropertyName,
                                                       Json& result) {
    result = {};
    if (IsEmptyJson(json)) return JsonTokenizeResult::NullInput;
    // Looks at the two ends alone: "[1]" passes here, but ToJObject then throws and the answer is
    // TokenizeException. A blank before the brace gives InvalidStartToken.
    if (!IsValidJson(json)) return JsonTokenizeResult::InvalidStartToken;
    try {
        result = LibraryJsonSerializer::ToJObject(json, replaceTypePropertyName);
        return JsonTokenizeResult::Success;
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        return JsonTokenizeResult::TokenizeException;
    }
}

static void TraceWrongKind(std::string_view key, const char* wanted) {
    Log::TraceException(Engine::Error("JSON: \"" + std::string(key) + "\" is not " + wanted), true);
}

std::string JsonExtensions::GetStr(const Json& dict, std::string_view key) {
    const Json* value = dict.Find(key);
    return value && value->IsText() ? value->AsText() : "";
}

bool JsonExtensions::GetBool(const Json& dict, std::string_view key) {
    const Json* value = dict.Find(key);
    if (!value || value->IsNull()) return false;
    if (value->GetKind() == Json::Kind::Bool) return value->AsBool();
    TraceWrongKind(key, "true or false");
    return false;
}

int64_t JsonExtensions::GetLong(const Json& dict, std::string_view key) {
    const Json* value = dict.Find(key);
    if (!value || value->IsNull()) return 0;
    if (value->GetKind() == Json::Kind::Integer) return value->AsInteger();
    int64_t whole = 0;
    float real = 0;
    std::string text = GetStr(dict, key);
    if (TrySafeParseToLong(text, whole)) return whole;
    // Takes texts with decimals: "12.7" is cut to 12. From 2^63 on the cast would be undefined,
    // and NaN fails the comparison as well.
    if (TrySafeParseToFloat(text, real) && std::abs(real) < 0x1p63f) return static_cast<int64_t>(real);
    TraceWrongKind(key, "a whole number");
    return 0;
}

const Json* JsonExtensions::GetDict(const Json& dict, std::string_view key) {
    const Json* value = dict.Find(key);
    return value && value->IsObject() ? value : nullptr;
}
const Json* JsonExtensions::GetList(const Json& dict, std::string_view key) {
    const Json* value = dict.Find(key);
    return value && value->IsList() ? value : nullptr;
}

}  // namespace Tarvik
