// Finds values of one class inside another value, at any depth.
#pragma once

#include <functional>

#include "engine/data/Type.h"

namespace Tools {

template <class T>
using OnHeld = std::function<void(const T&)>;

template <class T>
void ForEachHeld(const Engine::ValueType& type, const void* value, const OnHeld<T>& act);

template <class T>
void ForEachHeld(const Engine::Type& record, const void* at, const OnHeld<T>& act) {
    for (const Engine::Field& field : record.Fields) ForEachHeld<T>(*field.Value, field.In(at), act);
}

template <class T>
void ForEachHeld(const Engine::ValueType& type, const void* value, const OnHeld<T>& act) {
    if (type.Id == typeid(T)) return act(*static_cast<const T*>(value));
    if (type.Kind == Engine::ValueKind::Record) return ForEachHeld<T>(*type.RecordType(value), value, act);
    if (type.Item())
        type.ForEach(value, [&](const void*, const void* item) {
            if (type.Kind == Engine::ValueKind::Owner)
                ForEachHeld<T>(*type.RecordType(value), item, act);
            else
                ForEachHeld<T>(*type.Item(), item, act);
        });
}

}  // namespace Tools
