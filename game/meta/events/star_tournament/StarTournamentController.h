// The star tournament and the player's place in it.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

class StarTournamentControllerState final : public BaseState {};
class StarTournamentControllerLocalState final : public BaseState {};

class StarTournamentController final
    : public StateControllerOf<StarTournamentControllerState, StarTournamentControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;

    std::shared_ptr<const BaseEventInfo> CurrentEventInfo() const { return nullptr; }  // none when none runs
    int32_t GetLastTournamentRank() const { return 0; }  // the player's place in the last one; 0 for none
    float GetPrestigeScoreMultiplier(const LevelId&) const { return 1; }  // more where the tournament is
};

}  // namespace Zadodir
