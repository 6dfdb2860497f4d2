// Base of the records that controllers keep in the player's saved documents.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/core/OrderedMap.h"
#include "engine/data/Type.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

class BaseState {
public:
    virtual ~BaseState() = default;

    // False for a plain BaseState, which stands for "no record".
    bool ShouldSerialize() const { return typeid(*this) != typeid(BaseState); }
    virtual void PreSave() {}
    virtual void PostLoad() {}  // also called if there was no saved record

    int32_t CfgVer = 0;  // the record's format version

    static void Describe(Engine::Fields<BaseState>& f);
};

template <class T>
class RestaurantDependentState : public BaseState {
public:
    Engine::OrderedMap<std::string, std::unique_ptr<T>> RestaurantStatesByName;

    // Null for an empty name.
    T* GetOrCreateState(const std::string& restaurantName) {
        if (!IsNamed(restaurantName, "Trying to add empty restaurant to State!")) return nullptr;
        std::unique_ptr<T>& state = RestaurantStatesByName[restaurantName];
        if (!state) state = std::make_unique<T>();
        return state.get();
    }
    bool HasState(const std::string& restaurantName) const {
        return RestaurantStatesByName.Contains(restaurantName);
    }
    void TryRemoveState(const std::string& restaurantName) {
        if (IsNamed(restaurantName, "Trying to remove empty restaurant from State!"))
            RestaurantStatesByName.Erase(restaurantName);
    }

    static void Describe(Engine::Fields<RestaurantDependentState>& f) {
        f.template Base<BaseState>();
        f.Value("RestaurantStatesByName", &RestaurantDependentState::RestaurantStatesByName);
    }

private:
    static bool IsNamed(const std::string& restaurantName, std::string_view complaint) {
        if (restaurantName.empty()) Tarvik::Log::TraceError(GameLogTag::State, complaint);
        return !restaurantName.empty();
    }
};

}  // namespace Zadodir
