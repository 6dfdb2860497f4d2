// What comes round the end of a level: the last chance, boosters that would have helped, and hard levels ahead.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class StartLevelWindow;

// Says why a level is lost, and leads to the booster in the window with the last chance, or to another try.
class LastChanceTutorialHandler : public BaseCookingTutorialHandler {
public:
    static constexpr int32_t BoostersAmount = 2;

protected:
    using BaseCookingTutorialHandler::BaseCookingTutorialHandler;

    // Whatever happens to the tutorial, the window comes.
    bool TryExplain(const Engine::Ref<Engine::Object>& reason, std::initializer_list<BoosterType> gifts,
                    const std::function<void()>& showLastChance);

private:
    void LeadOn();
};

// Time or guests have run out before the goal was reached.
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
    std::string GetTextForBubble() override;  // says what was not allowed

protected:
    void InitTutorial() override;

private:
    LevelLimitType _broken = LevelLimitType::Unknown;
};

// The next try begins with the booster that would have helped, and it costs nothing for a while.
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

// A level is about likes.
class LikeLevelTutorialHandler final : public BaseCookingTutorialHandler {
public:
    static constexpr float DelayBeforeSkip = 3;  // seconds

    LikeLevelTutorialHandler() : BaseCookingTutorialHandler("LikeLevel", "Daybreak") {}

protected:
    void InitTutorial() override;
};

}  // namespace Zadodir
