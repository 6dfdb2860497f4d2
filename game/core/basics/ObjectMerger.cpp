/*
 * Lays the set fields of one record over another of the same type, and prints such a merge as a
 * table. Both functions walk the fields listed in the `Engine::Type`, so every record passed in
 * must be of that type. `MergeInto` writes only the fields that are set, so `result` must hold the
 * main values beforehand.
 */
#include "game/core/basics/ObjectMerger.h"

#include <cmath>
#include <limits>

#include "framework/logger/Log.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Engine::Field;

namespace {

// Null unless the field's type is exactly `T`, which the cast relies on.
template <class T>
const T* As(const Field& field, const void* record) {
    return field.Value->Id == typeid(T) ? static_cast<const T*>(field.In(record)) : nullptr;
}

// Whether the field is set; absent for types that can't be merged.
std::optional<bool> IsSet(const Field& field, const void* record) {
    if (auto* number = As<float>(field, record)) return std::isfinite(*number);
    // The smallest value stands for "not set", so a 0 does override: 0 over 5 gives 0, while
    // INT32_MIN over 5 leaves 5.
    if (auto* number = As<int32_t>(field, record)) return *number != INT32_MIN;
    if (auto* number = As<int64_t>(field, record)) return *number != INT64_MIN;
    // An empty text counts as not set, so an override can't clear a text.
    if (auto* text = As<std::string>(field, record)) return !text->empty();
    if (auto* time = As<Tarvik::TimeDelta>(field, record)) return time->Span != INT64_MIN;
    return std::nullopt;
}

}  // namespace

void Detail::MergeInto(const Engine::Type& type, void* result, const void* overriding) {
    for (const Field& field : type.Fields) {
        std::optional<bool> isSet = IsSet(field, overriding);
        if (!isSet)
            Tarvik::Log::TraceErrorFormat(GameLogTag::Utils,
                                          "ObjectMerger.ChooseParam: unsupported type '{0}'",
                                          Engine::Types::NameOf(field.Value->Id));
        // A field of an unsupported type is logged and keeps its main value.
        if (isSet.value_or(false)) field.Value->Copy(field.In(overriding), field.In(result));
    }
}

std::string Detail::MergeTable(const Engine::Type& type, const void* merged, const void* main,
                               const void* overriding) {
    constexpr std::string_view row = "{0,-30} {1,-10} {2,-10} {3,-10}\n";
    std::string name = Engine::Types::NameOf(type.Id);
    std::string table = "ObjectMerger " + name + "\nProperties:\n" +
                        Engine::Format(row, "Property", "Merged", "Main", "Override");
    for (const Field& field : type.Fields) {
        auto text = [&](const void* record) {
            return field.Value->Write(field.In(record), field.FormatName);
        };
        // Without an overriding record, the whole column shows "-". Unsupported types show their
        // overriding value, although `MergeInto` doesn't copy it.
        bool isOverridden = overriding && IsSet(field, overriding).value_or(true);
        table += Engine::Format(row, field.Name, text(merged), text(main),
                                isOverridden ? text(overriding) : std::string("-"));
    }
    return table;
}

}  // namespace Zadodir
