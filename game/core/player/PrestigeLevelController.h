// Draws prestige levels from the last levels of a restaurant, so that the player can go on when it is
// completed.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct EndlessGameplayInfo;

class PrestigeLevelControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, LevelId> PrestigeLevels;  // the current prestige level of each episode
    // Episodes in which the player has seen the window about the end of all content.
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

    // True if all restaurants are completed and the EndOfContentWindow hasn't been shown in this restaurant
    // yet.
    bool NeedToShowEndOfContentWindow(const std::string& episodeName) const;
    void SetEndlessGameplayWindowAsShown(const std::string& episodeName);

private:
    const EndlessGameplayInfo& Config() const;
};

}  // namespace Zadodir
