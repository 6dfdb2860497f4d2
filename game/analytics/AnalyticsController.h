// What analytics remembers of the player.
#pragma once

#include "engine/core/OrderedMap.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AnalyticsControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, std::string> SavedKeys;

    static void Describe(Engine::Fields<AnalyticsControllerState>& f);
};

class AnalyticsController final : public StateControllerOf<AnalyticsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    std::string GetStateKey(const std::string& key) const;  // empty without one
    void SetStateKey(const std::string& key, const std::string& value);

    // When the last two sessions began, in ticks. In the first one both are the same.
    std::string PrevSessionDate() const;
    std::string CurrentSessionDate() const;

    void PostLoad() override;
};

}  // namespace Zadodir
