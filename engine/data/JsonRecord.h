// Reads and writes C++ records as JSON. Fields that are references, assets, empty optionals or null pointers
// are left out. When reading, unknown members are ignored, and fields without a member keep their value.
// A record of a derived class begins with "$type", the name of its class, where a pointer to the base class
// owns it. A field of type Json takes any value.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/Json.h"

namespace Engine {

ENGINE_TEXT_FORM(Json);

// Writes without building a Json tree, which saves memory for big records.
void WriteJson(JsonWriter& out, const Type& type, const void* record);
std::string ToJsonText(const Type& type, const void* record, JsonStyle style);
template <class T>
std::string ToJsonText(const T& record, JsonStyle style = {}) {
    return ToJsonText(TypeOf<T>(), &record, style);
}
template <class T>
Json WriteJson(const T& record) {
    return Json::Parse(ToJsonText(record));
}

// Throws an Error that names the member when a value doesn't fit. Some members may have been read by then.
void ReadJson(const Json& json, const Type& type, void* record);
// For texts written by another version: an unknown enumeration name is no error, but adds a message to
// `unknown`.
void ReadJson(const Json& json, const Type& type, void* record, std::vector<std::string>& unknown);
template <class T>
void ReadJson(const Json& json, T& record) {
    ReadJson(json, TypeOf<T>(), &record);
}

}  // namespace Engine
