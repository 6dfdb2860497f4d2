// Celebrates a won level: shows what it has earned, offers more for an advert, and leads on to the next one or home.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class CanvasGroup;
class ParticleEffect;
}  // namespace Engine

namespace Zadodir {

class AnimatedCounter;
class ButtonWrapper;
class DifficultyGradeViewsGroup;
class DoubleRewardButton;
class TextWrapper;
class WinWindowTitleView;
struct LevelInfo;

class WinWindow final : public BaseWindow {
public:
    static const SoundId WinSound;
    static constexpr float BeforeHideWindowDelay = 0.5f;  // seconds

    Engine::Ref<Engine::CanvasGroup> TapText;
    Engine::Ref<ButtonWrapper> ContinueButton, NextButton;
    Engine::Ref<WinWindowTitleView> TitleView;
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    Engine::Ref<Engine::Object> PrestigeLevelView;
    Engine::Ref<Zadodir::DoubleRewardButton> DoubleRewardButton;
    Engine::Ref<TextWrapper> DoubleRewardText;
    Engine::Ref<AnimatedCounter> Coins, Stars;  // each on its card
    std::vector<Engine::Ref<Engine::ParticleEffect>> Celebration;

    void Init() override;
    void DeInit() override;

    // What an advert adds to a reward of so much money.
    static int32_t DoubleReward(int32_t value, float& multiplier);

    static void Describe(Engine::Fields<WinWindow>& f);

private:
    void SetupRewards();
    void SetupDoubleReward();
    void OnShow();
    void ShowRewardsAnimation();
    void OnRewardsShown();
    void PlayRewardsAnimation();
    void OnNext();
    void HideWindow();
    void OnHidden() const;
    void OnRewardedVideoFinished(bool success);

    int32_t _money = 0, _addCoin = 0;
    bool _isNextLevel = false;
    Engine::Sequence _rewardsSequence, _hideSequence;
};

}  // namespace Zadodir
