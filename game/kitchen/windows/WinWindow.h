// Celebrates a won level: shows what it has earned, offers more for an advert, and leads on to the next one or home.
#pragma once

#include "engine/input/Pointer.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"

namespace Engine {
class CanvasGroup;
class ParticleEffect;
}  // namespace Engine

namespace Zadodir {

class DifficultyGradeViewsGroup;
class DoubleRewardButton;
class NextLevelButton;
class TextWrapper;
class WinWindowTitleView;

class WinWindow final : public BaseRewardWindow, public Engine::TakesClicks {
public:
    static const SoundId WinSound;
    static constexpr float BeforeHideWindowDelay = 0.5f;  // seconds

    Engine::Ref<Engine::CanvasGroup> TapText;
    Engine::Ref<ButtonWrapper> ContinueButton;
    Engine::Ref<Engine::Object> BesideNext, OnlyWay;  // how it looks
    Engine::Ref<Engine::Object> NextPlace;            // kept free for the HUD's button
    Engine::Ref<WinWindowTitleView> TitleView;
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    Engine::Ref<Engine::Object> PrestigeLevelView;
    Engine::Ref<Zadodir::DoubleRewardButton> DoubleRewardButton;
    Engine::Ref<TextWrapper> DoubleRewardText;
    std::vector<Engine::Ref<Engine::ParticleEffect>> Celebration;

    // That of the kitchen's HUD; none when nothing follows.
    static Engine::Ref<NextLevelButton> NextButton();

    void Init() override;
    void DeInit() override;
    void ShowRewardsAnimation(bool fireEndEvent) override;
    void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) override;
    void OnShow() override;
    void OnHidden() override;
    void PointerClicked(const Engine::Pointer& pointer) override;  // shows the rest faster

    // What an advert adds to a reward of so much money.
    static int32_t DoubleReward(int32_t value, float& multiplier);

    static void Describe(Engine::Fields<WinWindow>& f);

private:
    void SetupDifficulty();
    void SetupDoubleReward();
    void OnRewardsShown(bool fireEndEvent);
    void OnNext();
    void Leave() { PlayRewardsAnimation(true, true); }
    void OnRewardsGone();
    void HideAfterDelay(float seconds);
    void End();
    Engine::Task HideAfterAdvert();
    void OnRewardedVideoFinished(bool success);

    RewardItemInfo _money;  // the reward that an advert adds to
    int32_t _addCoin = 0;
    bool _isNextLevel = false;
    bool _isLeaving = false;
    float _speed = 1;  // of what is shown
    Engine::Sequence _hideSequence;
};

}  // namespace Zadodir
