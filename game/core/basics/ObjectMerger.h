// Two records of one kind become one: what the second sets counts, the rest comes from the first.
#pragma once

#include <optional>
#include <string>

#include "engine/data/Type.h"

namespace Zadodir {

namespace Detail {
// Writes into `result`, a copy of the main record, whatever the other one sets.
void MergeInto(const Engine::Type& type, void* result, const void* overriding);
std::string MergeTable(const Engine::Type& type, const void* merged, const void* main,
                       const void* overriding);
}  // namespace Detail

// Unset are: no number or an infinite one, the smallest whole number, an empty text and the shortest duration.
template <class T>
class ObjectMerger {
public:
    // Without a main record there is no result.
    ObjectMerger(const T* mainObject, const T* overrideObject) {
        if (!mainObject) return;
        MainObject = Result = *mainObject;
        if (overrideObject) OverrideObject = *overrideObject;
        if (overrideObject) Detail::MergeInto(Engine::TypeOf<T>(), &*Result, overrideObject);
    }

    std::optional<T> MainObject, OverrideObject, Result;

    // For testers: one line a field, with all three values.
    std::string ToString() const {
        return Result ? Detail::MergeTable(Engine::TypeOf<T>(), &*Result, &*MainObject,
                                           OverrideObject ? &*OverrideObject : nullptr)
                      : "";
    }
};

}  // namespace Zadodir
