// Writes where a described value differs from a new one of its class, as a text to compare or to hash. So a field that is
// added to the class later changes no text until it is used.
#pragma once

#include "engine/data/Type.h"

namespace Engine {

// `fresh` is a new value of the same type, which ChangesOf may change.
std::string ChangesOf(const ValueType& type, const void* value, void* fresh);
template <class T>
std::string ChangesOf(const T& value) {
    T fresh{};
    return ChangesOf(ValueTypeOf<T>(), &value, &fresh);
}

}  // namespace Engine
