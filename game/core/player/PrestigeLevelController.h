// When all levels of a restaurant are won, its last ones go on for ever as prestige levels. One at a time is drawn, and
// stays until it is won.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct EndlessGameplayInfo;

class PrestigeLevelControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, LevelId> PrestigeLevels;  // by episode
    std::vector<std::string> ShownEpisodes;                   // whose end of all content was told

    static void Describe(Engine::Fields<PrestigeLevelControllerState>& f);
};

class PrestigeLevelController final : public StateControllerOf<BaseState, PrestigeLevelControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    // Empty when the episode has no levels.
    LevelId GetCurrentPrestigeLevelForEpisode(const std::string& episodeName);
    LevelId GenerateNewPrestigeLevel(const std::string& episodeName);
    void OnPrestigeLevelCompleted(const LevelId& level, int32_t /*addedPrestige*/) {
        GenerateNewPrestigeLevel(level.RestaurantName());
    }
    DifficultyGrade GetRandomDifficultyGrade() const;

    int32_t ConvertServedDishesToScore(const LevelId& level, int32_t servedDishes) const;
    float ScoreConvertCoeff() const;

    // Once in each restaurant, when the player has completed them all.
    bool NeedToShowEndOfContentWindow(const std::string& episodeName) const;
    void SetEndlessGameplayWindowAsShown(const std::string& episodeName);

private:
    const EndlessGameplayInfo& Config() const;
};

}  // namespace Zadodir
