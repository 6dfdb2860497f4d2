#include "framework/serializer/ObjectState.h"

#include "engine/core/Text.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

static ObjectStateRef FindState(const std::vector<ObjectStateRef>& states, const ObjectStateRef& like) {
    for (const ObjectStateRef& state : states)
        if (state && like && state->Id == like->Id) return state;
    return nullptr;
}

std::string ObjectState::ToString() const {
    auto text = [](const ObjectStateRef& state) { return state ? state->ToString() : std::string(); };
    switch (Mode) {
        case ObjectMode::Complex:
            return Engine::Format("'{0}' = ... [{1}]", Id, Type);
        case ObjectMode::Array:
            return Engine::Format("'{0}' = ... [Array<{1}>, {2}]", Id, ElementType, Type);
        case ObjectMode::Dictionary:
            return Engine::Format("'{0}' = ... [Dictionary<{1}, {2}>, {3}]", Id, DKeyType, DValueType, Type);
        case ObjectMode::DictionaryEntry:
            return text(DKey) + " => " + text(DValue);
        default:
            return Engine::Format("'{0}' = '{1}' [{2}]", Id, Value.value_or(""), Type);
    }
}

std::vector<ObjectStateRef> ObjectState::Merge(const std::vector<ObjectStateRef>& original,
                                               const std::vector<ObjectStateRef>& updated) {
    std::vector<ObjectStateRef> merged = updated;
    for (const ObjectStateRef& state : original)
        if (state && !FindState(updated, state)) merged.push_back(state);
    return merged;
}

ObjectStateRef ObjectState::Override(const ObjectStateRef& original, const ObjectStateRef& updated) {
    if (!updated) return original;
    static const ObjectState Nothing;
    const ObjectState& old = original ? *original : Nothing;
    auto result = std::make_shared<ObjectState>(*updated);
    switch (updated->Mode) {
        case ObjectMode::Simple:
            return updated;
        case ObjectMode::Complex:
            result->Props = Merge(old.Props, updated->Props);
            for (ObjectStateRef& state : result->Props) state = Override(FindState(old.Props, state), state);
            return result;
        case ObjectMode::Array:
        case ObjectMode::Dictionary:
            for (ObjectStateRef& state : result->Items) state = Override(FindState(old.Items, state), state);
            return result;
        case ObjectMode::DictionaryEntry:
            result->DKey = Override(old.DKey, updated->DKey);
            result->DValue = Override(old.DValue, updated->DValue);
            return result;
        default:
            throw Engine::Error("Unsupported mode: " + Engine::EnumName(updated->Mode));
    }
}

}  // namespace Tarvik
