// Described records as JSON. What a record doesn't hold is left out, members that it doesn't know are
// ignored, and missing ones keep their defaults. References and assets stay out.
//
// A record of a derived class behind an owner begins with "$type", the name of its class.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/Json.h"

namespace Engine {

Json WriteJson(const Type& type, const void* record);
template <class T>
Json WriteJson(const T& record) {
    return WriteJson(TypeOf<T>(), &record);
}

// Throws an Error that names the member when a value doesn't fit, and then may have read some of them.
void ReadJson(const Json& json, const Type& type, void* record);
template <class T>
void ReadJson(const Json& json, T& record) {
    ReadJson(json, TypeOf<T>(), &record);
}

}  // namespace Engine
