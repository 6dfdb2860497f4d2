// Draws prestige levels: the last levels of a completed restaurant, which can be played on for ever. Each restaurant
// has one prestige level at a time, which stays until it is won.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct EndlessGameplayInfo;

class PrestigeLevelControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, LevelId> PrestigeLevels;  // the current prestige level of each episode
    // Episodes of which the player has seen that they have no more content.
    std::vector<std::string> ShownEpisodes;

    static void Describe(Engine::Fields<PrestigeLevelControllerState>& f);
};

class PrestigeLevelController final : public StateControllerOf<BaseState, PrestigeLevelControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    // An empty id when the episode has no levels.
    LevelId GetCurrentPrestigeLevelForEpisode(const std::string& episodeName);
    LevelId GenerateNewPrestigeLevel(const std::string& episodeName);
    void OnPrestigeLevelCompleted(const LevelId& level, int32_t /*addedPrestige*/) {
        GenerateNewPrestigeLevel(level.RestaurantName());
    }
    DifficultyGrade GetRandomDifficultyGrade() const;

    int32_t ConvertServedDishesToScore(const LevelId& level, int32_t servedDishes) const;
    float ScoreConvertCoeff() const;

    // True once for each completed restaurant, when the player has completed all restaurants.
    bool NeedToShowEndOfContentWindow(const std::string& episodeName) const;
    void SetEndlessGameplayWindowAsShown(const std::string& episodeName);

private:
    const EndlessGameplayInfo& Config() const;
};

}  // namespace Zadodir
