// Windows that invite the player to the strike event, explain its rules, and warn before a row of wins ends.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"

namespace Zadodir {

class StrikeEventWindowPoster;
class TimerView;

class StrikeEventWindow final : public BaseWindow {
public:
    Engine::Ref<TimerView> Timer;
    Engine::Ref<ButtonWrapper> OpenEventButton;
    Engine::Ref<StrikeEventWindowPoster> Poster;

    void Init() override;

    static void Describe(Engine::Fields<StrikeEventWindow>& f);

private:
    void OpenEvent();
    void OnEventEnded();
};

class StrikeHintWindow final : public BaseWindow {
public:
    static void Describe(Engine::Fields<StrikeHintWindow>&) {}
};

// Warns the player that giving up the level ends the row of wins.
class StrikeLeaveLevelWindow final : public LoseBoosterWindow {
public:
    Engine::Ref<ButtonWrapper> ContinueButton;
    Engine::Ref<TextWrapper> Streak;  // the wins in a row that would be lost; may be absent

    // With `BoosterType::None`, `ContinueButton` is shown instead of a booster.
    void Setup(Zadodir::BoosterType booster, Engine::Ref<ILoseByLimitFixable> fixable, LevelLimitType type);
    void DeInitWindow() override;

    static void Describe(Engine::Fields<StrikeLeaveLevelWindow>& f);

protected:
    void TryShowTripleTap() override { TryStartCompleteLevel(); }
    void TryShowRecommendation() override { TryStartCompleteLevel(); }
};

}  // namespace Zadodir
