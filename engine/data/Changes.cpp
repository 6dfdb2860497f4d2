#include "engine/data/Changes.h"

namespace Engine {

static std::string FieldChanges(const Type& type, const void* record, void* fresh) {
    std::string changes;
    for (const Field& field : type.Fields) {
        const std::string change = ChangesOf(*field.Value, field.In(record), field.In(fresh));
        if (!change.empty()) changes += field.Name + change;
    }
    return changes.empty() ? changes : '{' + changes + '}';
}

// Each item of a list ends with a comma, even one that equals a new item, so that the items behind it keep
// their places. A map's items that equal a new one are left out.
static std::string ItemChanges(const ValueType& type, void* items) {
    std::string changes = "[";
    type.ForEach(items, [&](const void* key, const void* item) {
        std::string change;
        type.Add(items, [&](void*, void* fresh) {
            change = ChangesOf(*type.Item(), item, fresh);
            return false;  // so that `Add` drops the new item
        });
        if (!key)
            changes += change + ',';
        else if (!change.empty())
            changes += type.Key()->Write(key, {}) + change;
    });
    return changes + ']';
}

std::string ChangesOf(const ValueType& type, const void* value, void* fresh) {
    std::string changes;
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum:
            changes = type.Write(value, {});
            return changes == type.Write(fresh, {}) ? "" : '"' + changes + '"';
        case ValueKind::Record:
            return FieldChanges(*type.RecordType(value), value, fresh);
        case ValueKind::List:
        case ValueKind::Set:
        case ValueKind::Map:
        case ValueKind::Optional:
            changes = ItemChanges(type, const_cast<void*>(value));
            return changes == ItemChanges(type, fresh) ? "" : changes;
        case ValueKind::Owner:
            if (const Type* record = type.RecordType(value))
                if (void* made = type.Make(fresh, *record))
                    type.ForEach(value, [&](const void*, const void* held) {
                        changes = FieldChanges(*record, held, made);
                    });
            return changes;
        case ValueKind::Reference:
        case ValueKind::Asset:
            return changes;
    }
    return changes;
}

}  // namespace Engine
