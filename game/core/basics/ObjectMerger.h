// Merges two records of the same type: fields that the second one sets replace those of the first one.
#pragma once

#include <optional>
#include <string>

#include "engine/data/Type.h"

namespace Zadodir {

namespace Detail {
// Writes the fields that `overriding` sets into `result`, a copy of the main record.
void MergeInto(const Engine::Type& type, void* result, const void* overriding);
std::string MergeTable(const Engine::Type& type, const void* merged, const void* main,
                       const void* overriding);
}  // namespace Detail

// A field is unset if it holds NaN or infinity, an empty text, or the lowest value that a whole number or a
// duration can have.
template <class T>
class ObjectMerger {
public:
    ObjectMerger(const T* mainObject, const T* overrideObject) {
        if (!mainObject) return;
        MainObject = Result = *mainObject;
        if (overrideObject) OverrideObject = *overrideObject;
        if (overrideObject) Detail::MergeInto(Engine::TypeOf<T>(), &*Result, overrideObject);
    }

    std::optional<T> MainObject, OverrideObject, Result;

    // For testers: a table of the fields, with their merged, main and overriding values.
    std::string ToString() const {
        return Result ? Detail::MergeTable(Engine::TypeOf<T>(), &*Result, &*MainObject,
                                           OverrideObject ? &*OverrideObject : nullptr)
                      : "";
    }
};

}  // namespace Zadodir
