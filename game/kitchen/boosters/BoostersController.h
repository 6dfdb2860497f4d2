// The boosters that the player owns and has chosen.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/KitchenTypes.h"

namespace Zadodir {

class BoostersControllerState final : public BaseState {};

class BoostersController final : public StateControllerOf<BoostersControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // The player owns none yet.
    bool IsEndlessBoosterActive(BoosterType) const { return false; }
    bool TrySpendBoosterParts(BoosterType) { return false; }

    // The one that an advert gives for a level.
    LevelId PreLevelAdBoosterLevel() const { return LevelId::Empty; }
    BoosterType AvailablePreLevelAdBooster() const { return BoosterType::None; }
    void SetPreLevelAdBooster(BoosterType, const LevelId&) {}
};

}  // namespace Zadodir
