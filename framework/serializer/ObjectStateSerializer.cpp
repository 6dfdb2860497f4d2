#include "framework/serializer/ObjectStateSerializer.h"

#include <mutex>

#include "engine/core/Text.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/serializer/ReflectionCache.h"
#include "framework/serializer/SerializationContext.h"

namespace Tarvik {

using namespace Engine;

PropertyFilter PropertyFilters::ForRole(std::set<std::string, std::less<>> roles) {
    return [roles = std::move(roles)](std::string_view rule) {
        constexpr std::string_view Role = "Role:";
        return !rule.starts_with(Role) || roles.contains(rule.substr(Role.size()));
    };
}

// A field's hints for editors. `mode` chooses those for the whole value, for a map's keys, or for a
// collection's values.
struct ObjectStateSerializer::Hints {
    std::string CustomValueFormat;
    ConfigRules::CustomRange Range{ObjectState::None, ObjectState::None, ObjectState::None};

    Hints() = default;
    Hints(const Field& field, CustomValueMode mode) {
        auto fits = [&](const auto& hint) { return hint.Mode == mode; };
        auto value = std::ranges::find_if(field.Config.CustomValues, fits);
        if (value != field.Config.CustomValues.end()) CustomValueFormat = value->Type;
        auto range = std::ranges::find_if(field.Config.CustomRanges, fits);
        if (range != field.Config.CustomRanges.end()) Range = *range;
    }
};

namespace {

std::shared_ptr<ObjectState> NewState(ObjectMode mode, std::string_view id, const std::string& type) {
    auto state = std::make_shared<ObjectState>();
    state->Mode = mode;
    state->Id = id;
    state->Type = type;
    return state;
}

std::string NameOf(const ValueType& type) {
    return Types::NameOf(HeldType(type).Id);
}

// Returns a record of the class with its defaults. It is made once and kept for good.
const void* NewRecord(const Type& type) {
    static auto* records = new std::unordered_map<const Type*, const void*>;
    static std::mutex lock;
    std::lock_guard guard(lock);
    const void*& record = (*records)[&type];
    if (!record && type.Create) record = type.Create();
    return record;
}

bool IsSimple(const ValueType& type) {
    return type.Kind == ValueKind::Text || type.Kind == ValueKind::Enum;
}

}  // namespace

ObjectStateRef ObjectStateSerializer::SerializeToNewState(const Type& type, const void* config,
                                                          const PropertyFilter& filter,
                                                          std::string_view name) const {
    return SerializeRecord(type, config, filter, name, {});
}

ObjectStateRef ObjectStateSerializer::SerializeRecord(const Type& type, const void* record,
                                                      const PropertyFilter& filter, std::string_view name,
                                                      const Hints& hints) const {
    const ParseableConfigInfo& info = ReflectionCache::GetImplementationInfo(type);
    int version = _versions ? _versions->VersionOf(type).value_or(info.Version()) : info.Version();
    auto state = NewState(ObjectMode::Complex, name, Types::NameOf(type.Id));
    state->CustomValueFormat = hints.CustomValueFormat;
    state->MinValue = hints.Range.Min;
    state->MaxValue = hints.Range.Max;

    for (const auto* properties : {&info.SimpleProperties, &info.ComplexProperties,
                                   &info.DataStructureProperties, &info.LegacyProperties})
        for (const ParseablePropertyInfo& property : *properties) {
            const Field& field = *property.Field;
            if (!property.NeedToParse(version) || !filter(field.Config.AccessRule)) continue;
            const void* value = field.In(record);
            const ValueType* kind = field.Value;
            if (property.IsCollection()) {
                state->Props.push_back(SerializeCollection(property, value, filter));
                continue;
            }
            if (property.IsLegacy() && property.Record->Type.Fields.empty()) continue;
            if (property.Record && kind->Kind != ValueKind::Record && kind->Count(value) == 0) {
                // An absent record is shown with its defaults. Inside a record of the same class it is left
                // out, or the recursion would never end.
                if (&property.Record->Type == &type) continue;
                kind = &HeldType(*kind);
                value = NewRecord(property.Record->Type);
            }
            state->Props.push_back(SerializeItem(*kind, value, field.Name, field.FormatName, filter,
                                                 {field, CustomValueMode::Default}));
        }
    return state;
}

ObjectStateRef ObjectStateSerializer::SerializeItem(const ValueType& type, const void* value,
                                                    std::string_view name, std::string_view format,
                                                    const PropertyFilter& filter, const Hints& hints) const {
    ObjectStateRef result;
    const ValueType& held = HeldType(type);
    if (&held != &type && value && type.Count(value)) {
        const Type* record = type.Kind == ValueKind::Owner ? type.RecordType(value) : nullptr;
        type.ForEach(value, [&](const void*, const void* inner) {
            result = record ? SerializeRecord(*record, inner, filter, name, hints)
                            : SerializeItem(*type.Item(), inner, name, format, filter, hints);
        });
        return result;
    }
    if (held.Kind == ValueKind::Record)
        return &held == &type && value ? SerializeRecord(*held.RecordType(value), value, filter, name, hints)
                                       : nullptr;
    if (!IsSimple(held)) return nullptr;
    auto state = NewState(ObjectMode::Simple, name, NameOf(held));
    state->Format = format;
    if (&held == &type && value) state->Value = SerializeValue(type, value, format);
    state->CustomValueFormat = hints.CustomValueFormat;
    state->MinValue = hints.Range.Min;
    state->MaxValue = hints.Range.Max;
    state->DefaultValue = hints.Range.Default;
    state->AllowCustomValues = hints.Range.AllowCustomValues;
    return state;
}

ObjectStateRef ObjectStateSerializer::SerializeCollection(const ParseablePropertyInfo& property,
                                                          const void* value,
                                                          const PropertyFilter& filter) const {
    const Field& field = *property.Field;
    const ValueType& type = *field.Value;
    bool isMap = type.Kind == ValueKind::Map;
    Hints whole(field, CustomValueMode::Default), keys(field, CustomValueMode::Key),
        values(field, CustomValueMode::Value);
    auto state = NewState(isMap ? ObjectMode::Dictionary : ObjectMode::Array, field.Name, NameOf(type));
    state->CustomValueFormat = whole.CustomValueFormat;
    (isMap ? state->DValueType : state->ElementType) = NameOf(*type.Item());
    (isMap ? state->DValueCustomValueFormat : state->ElementCustomValueFormat) = values.CustomValueFormat;
    if (isMap) {
        state->DKeyType = NameOf(*type.Key());
        state->DKeyCustomValueFormat = keys.CustomValueFormat;
    }
    type.ForEach(value, [&](const void* key, const void* item) {
        std::string place = ToText(uint64_t(state->Items.size()));
        ObjectStateRef content =
            SerializeItem(*type.Item(), item, isMap ? "value" : place, field.FormatName, filter, values);
        if (isMap) {
            auto entry = NewState(ObjectMode::DictionaryEntry, place, {});
            entry->DKey = SerializeItem(*type.Key(), key, "key", field.KeyFormatName, filter, keys);
            entry->DValue = std::move(content);
            content = std::move(entry);
        }
        state->Items.push_back(std::move(content));
    });
    return state;
}

ObjectStateRef ObjectStateSerializer::GetState(const ValueType& type, const PropertyFilter& filter) const {
    if (type.Kind == ValueKind::Record) {
        const Type& record = *type.RecordType(nullptr);
        return SerializeRecord(record, NewRecord(record), filter, {}, {});
    }
    if (IsSimple(type)) return SerializeItem(type, nullptr, {}, {}, filter, {});
    auto state =
        NewState(type.Kind == ValueKind::Map ? ObjectMode::Dictionary : ObjectMode::Array, {}, NameOf(type));
    if (type.Kind == ValueKind::Map) {
        state->DKeyType = NameOf(*type.Key());
        state->DValueType = NameOf(*type.Item());
    } else {
        state->ElementType = NameOf(*type.Item());
    }
    return state;
}

std::set<std::type_index> ObjectStateSerializer::Visit(const ValueType& root, const PropertyFilter& filter,
                                                       std::set<std::string>& customValues) {
    std::set<std::type_index> seen;
    auto visit = [&](auto& self, const ValueType& type) -> void {
        if (!seen.insert(type.Id).second || IsSimple(type)) return;
        if (type.Key()) self(self, HeldType(*type.Key()));
        if (type.Item()) self(self, HeldType(*type.Item()));
        if (type.Kind != ValueKind::Record) return;
        const ParseableConfigInfo& info = ReflectionCache::GetImplementationInfo(*type.RecordType(nullptr));
        for (const auto* properties : {&info.SimpleProperties, &info.ComplexProperties,
                                       &info.DataStructureProperties, &info.LegacyProperties})
            for (const ParseablePropertyInfo& property : *properties) {
                const ConfigRules& rules = property.Field->Config;
                if (!filter(rules.AccessRule)) continue;
                for (const auto& custom : rules.CustomValues) customValues.insert(custom.Type);
                self(self, HeldType(*property.Field->Value));
            }
    };
    visit(visit, HeldType(root));
    return seen;
}

// ---- Back into records

namespace {

const ObjectState* Child(const ObjectState& parent, std::string_view id) {
    for (const ObjectStateRef& state : parent.Props)
        if (state && state->Id == id) return state.get();
    return nullptr;
}

bool ParseItem(const ValueType& type, void* value, const ObjectState* state, std::string_view format,
               int sequencePosition) {
    auto held = [&](void*, void* item) {
        return ParseItem(*type.Item(), item, state, format, sequencePosition);
    };
    if (!state) return false;
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum:
            if (state->Value.value_or("").empty()) return false;
            ParseValue(type, *state->Value, format, value);
            return true;
        case ValueKind::Record:
            type.Clear(value);
            ObjectStateParser::ParseConfig(*type.RecordType(value), value, *state, sequencePosition);
            return true;
        case ValueKind::Optional:
            return type.Add(value, std::ref(held));
        case ValueKind::Owner: {
            void* made = type.Make(value, *type.Item()->RecordType(nullptr));
            return made && held(nullptr, made);
        }
        default:
            return false;
    }
}

void ParseCollection(const Field& field, void* value, const ObjectState& state) {
    const ValueType& type = *field.Value;
    type.Clear(value);
    bool isMap = type.Kind == ValueKind::Map;
    if (!isMap && state.Mode != ObjectMode::Array) return;
    int count = 0;
    for (const ObjectStateRef& item : state.Items) {
        if (!item || (isMap && item->Mode != ObjectMode::DictionaryEntry)) continue;
        size_t before = type.Count(value);
        bool added = type.Add(value, [&](void* key, void* content) {
            if (!isMap) return ParseItem(*type.Item(), content, item.get(), field.FormatName, count);
            return ParseItem(*type.Key(), key, item->DKey.get(), field.KeyFormatName, 0) &&
                   ParseItem(*type.Item(), content, item->DValue.get(), field.FormatName, count);
        });
        if (!added) continue;
        ++count;
        if (isMap && type.Count(value) == before)
            throw Error("\"" + item->DKey->Value.value_or("") + "\" stands twice in " + field.Name);
    }
}

}  // namespace

void ObjectStateParser::ParseConfig(const Type& type, void* config, const ObjectState& state,
                                    int sequencePosition) {
    const ParseableConfigInfo& info = ReflectionCache::GetImplementationInfo(type);
    if (type.IndexOffset)
        *reinterpret_cast<int32_t*>(static_cast<char*>(config) + *type.IndexOffset) = sequencePosition;
    for (const auto* properties : {&info.SimpleProperties, &info.ComplexProperties, &info.LegacyProperties})
        for (const ParseablePropertyInfo& property : *properties) {
            const Field& field = *property.Field;
            ParseItem(*field.Value, field.In(config), Child(state, field.Name), field.FormatName, 0);
        }
    for (const ParseablePropertyInfo& property : info.DataStructureProperties)
        if (const ObjectState* child = Child(state, property.Field->Name))
            ParseCollection(*property.Field, property.Field->In(config), *child);
    if (type.AfterParsing) type.AfterParsing(config);
}

}  // namespace Tarvik
