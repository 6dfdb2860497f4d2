// Tutorials about the last chance, lost levels, hard levels, and levels in which likes are the goal.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class StartLevelWindow;

// Explains what has gone wrong in a level, and then leads through the window with the last chance.
class LastChanceTutorialHandler : public BaseCookingTutorialHandler {
public:
    static constexpr int32_t BoostersAmount = 2;

protected:
    using BaseCookingTutorialHandler::BaseCookingTutorialHandler;

    // Calls `showLastChance` after the player's next tap, or at once if the tutorial can't start.
    bool TryExplain(const Engine::Ref<Engine::Object>& reason, std::initializer_list<BoosterType> gifts,
                    std::function<void()> showLastChance);

private:
    void LeadOn();
    void ShowLastChance();  // only once

    std::function<void()> _showLastChance;
};

// Begins when the time or the guests have run out before the goal was reached.
class LevelGoalNotReachedTutorialHandler final : public LastChanceTutorialHandler {
public:
    LevelGoalNotReachedTutorialHandler() : LastChanceTutorialHandler("LevelGoalNotReached", "Common") {}
    std::string GetTextForBubble() override;

protected:
    void InitTutorial() override;

private:
    bool _isTimeOver = false;
};

class LevelLimitViolatedTutorialHandler final : public LastChanceTutorialHandler {
public:
    LevelLimitViolatedTutorialHandler() : LastChanceTutorialHandler("LevelLimitViolated", "Common") {}
    std::string GetTextForBubble() override;  // the text depends on the broken limit

protected:
    void InitTutorial() override;

private:
    LevelLimitType _broken = LevelLimitType::Unknown;
};

// Makes the recommended booster free for some time, and points at it before the next try.
class LevelLostTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr float RecommendedBoosterMinutes = 5 + 1 / 6.f;

    LevelLostTutorialHandler() : BaseTutorialHandler("LevelLost", "Common") {}
    std::string GetTextForBubble() override;

protected:
    void Init() override;

private:
    void OnLastChance();
    bool TryStartTutorial(const Engine::Ref<StartLevelWindow>& window);

    BoosterType _recommendedBooster = BoosterType::None;
    bool _isLost = false;
};

class HardLevelTutorialHandler : public BaseCookingTutorialHandler {
public:
    explicit HardLevelTutorialHandler(std::string name = "HardLevel",
                                      DifficultyGrade difficulty = DifficultyGrade::Hard)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), LevelDifficulty(difficulty) {}

    const DifficultyGrade LevelDifficulty;

protected:
    void InitTutorial() override;

private:
    void OnStartLevelWindow(const Engine::Ref<StartLevelWindow>& window);
};
struct SuperHardLevelTutorialHandler final : HardLevelTutorialHandler {
    SuperHardLevelTutorialHandler()
        : HardLevelTutorialHandler("SuperHardLevel", DifficultyGrade::SuperHard) {}
};

class LikeLevelTutorialHandler final : public BaseCookingTutorialHandler {
public:
    static constexpr float DelayBeforeSkip = 3;  // in seconds

    LikeLevelTutorialHandler() : BaseCookingTutorialHandler("LikeLevel", "Daybreak") {}

protected:
    void InitTutorial() override;
};

}  // namespace Zadodir
