// The window after a won level, which shows the rewards and offers more coins for an advert.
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
    static constexpr float BeforeHideWindowDelay = 0.5f;  // in seconds

    Engine::Ref<Engine::CanvasGroup> TapText;
    Engine::Ref<ButtonWrapper> ContinueButton;
    // Two looks of ContinueButton: BesideNext if there is also a button for the next level, otherwise
    // OnlyWay.
    Engine::Ref<Engine::Object> BesideNext, OnlyWay;
    // Reserves the space for the next level's button, which belongs to the HUD.
    Engine::Ref<Engine::Object> NextPlace;
    Engine::Ref<WinWindowTitleView> TitleView;
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    Engine::Ref<Engine::Object> PrestigeLevelView;
    Engine::Ref<Zadodir::DoubleRewardButton> DoubleRewardButton;
    Engine::Ref<TextWrapper> DoubleRewardText;
    std::vector<Engine::Ref<Engine::ParticleEffect>> Celebration;

    // The HUD's button for the next level; absent unless KitchenLevelManager::CanContinue.
    static Engine::Ref<NextLevelButton> NextButton();

    void Init() override;
    void DeInit() override;
    void ShowRewardsAnimation(bool fireEndEvent) override;
    void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) override;
    void OnShow() override;
    void OnHidden() override;
    void PointerClicked(const Engine::Pointer& pointer) override;  // speeds up the animation

    // The money that an advert adds to a reward of `value`.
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

    RewardItemInfo _money;  // the reward to which an advert adds
    int32_t _addCoin = 0;
    bool _isNextLevel = false;
    bool _isLeaving = false;
    float _speed = 1;
    Engine::OwnedSequence _hideSequence;
};

}  // namespace Zadodir
