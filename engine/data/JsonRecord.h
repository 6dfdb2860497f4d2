// Described records as JSON. What a record doesn't hold is left out, members that it doesn't know are
// ignored, and missing ones keep their defaults. References and assets stay out. What a new record's lists, sets and
// maps begin with stays too, since an older text may lack it.
//
// A record of a derived class behind an owner begins with "$type", the name of its class. A field that is a Json takes
// whatever stands there.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/Json.h"

namespace Engine {

ENGINE_TEXT_FORM(Json);

// Without a tree between: a big record costs little more than its text.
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

// Throws an Error that names the member when a value doesn't fit, and then may have read some of them.
void ReadJson(const Json& json, const Type& type, void* record);
// For what another version may have written: names of enumerations that this one doesn't know are left out and told.
void ReadJson(const Json& json, const Type& type, void* record, std::vector<std::string>& unknown);
template <class T>
void ReadJson(const Json& json, T& record) {
    ReadJson(json, TypeOf<T>(), &record);
}

}  // namespace Engine
