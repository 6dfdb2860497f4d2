#include "game/kitchen/windows/WinWindow.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/DoubleRewardButton.h"
#include "game/kitchen/windows/WinWindowTitleView.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/hud/TweenHelper.h"
#include "game/ui/widgets/AnimatedCounter.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

const SoundId WinWindow::WinSound("Level_win");

void WinWindow::Describe(Engine::Fields<WinWindow>& f) {
    f.Value("TapText", &WinWindow::TapText).Required();
    f.Value("ContinueButton", &WinWindow::ContinueButton).Required();
    f.Value("NextButton", &WinWindow::NextButton).Required();
    f.Value("TitleView", &WinWindow::TitleView).Required();
    f.Value("DifficultyGradeViewsGroup", &WinWindow::DifficultyGradeViewsGroup).Required();
    f.Value("PrestigeLevelView", &WinWindow::PrestigeLevelView).Required();
    f.Value("DoubleRewardButton", &WinWindow::DoubleRewardButton).Required();
    f.Value("DoubleRewardText", &WinWindow::DoubleRewardText).Required();
    f.Value("Coins", &WinWindow::Coins).Required();
    f.Value("Stars", &WinWindow::Stars).Required();
    f.List("celebration", &WinWindow::Celebration);
}

static void SetInteractable(const Ref<ButtonWrapper>& button, bool can) {
    button->Button()->SetInteractable(can);
}

// ---- Filling it

void WinWindow::Init() {
    Controller()->Shown().Then([self = Ref<WinWindow>(this)] {
        if (self) self->OnShow();
    });
    Controller()->Hidden().Then([self = Ref<WinWindow>(this)] {
        if (self) self->OnHidden();
    });
    TitleView->Init({this, &WinWindow::ShowRewardsAnimation});
    PrestigeLevelView->SetActive(false);
    TapText->SetAlpha(0);
    Controller()->SetCanBeHiddenByPlayer(false);

    auto level = GameState::TryGetManager<KitchenLevelManager>();
    _isNextLevel = false;
    ContinueButton->RemoveAllAndAddListener({this, &WinWindow::PlayRewardsAnimation}, true);
    NextButton->RemoveAllAndAddListener({this, &WinWindow::OnNext}, true);
    SetInteractable(ContinueButton, false);
    SetInteractable(NextButton, false);
    NextButton->Owner().SetActive(level && level->CanContinue());

    // The next level is the current one by now.
    auto info = level ? level->PreviousLevelInfo() : nullptr;
    if (level && !info) info = level->CurrentLevelInfo();
    if (level && level->PreviousLevelId.IsPrestigeLevel()) {
        DifficultyGradeViewsGroup->DeInit();
        PrestigeLevelView->SetActive(true);
    } else {
        DifficultyGradeViewsGroup->Setup(info);
    }
    SetupRewards();
    SetupDoubleReward();
}

// What the level has earned is credited here, before anybody can leave.
void WinWindow::SetupRewards() {
    _money = 0;
    int32_t stars = 0;
    for (const auto& reward : GameState::Instance().RewardsController().ReceiveRewards(false)) {
        if (reward->Type() == RewardItemType::UpgradePoint) stars += reward->Value();
        if (reward->Type() == RewardItemType::Currency &&
            reward->Name() == Engine::EnumName(CurrencyType::Soft))
            _money += reward->Value();
    }
    for (auto [counter, value] : {std::pair(Coins, _money), std::pair(Stars, stars)}) {
        counter->SetupStartCount(0);
        counter->SetupEndCount(value);
        counter->Owner().SetActive(value > 0);
        counter->Owner().SetLocalScale({});
    }
}

int32_t WinWindow::DoubleReward(int32_t value, float& multiplier) {
    multiplier = value >= 200 && value <= 450 ? 0.6f : 1;
    if (value > 450) return 300;
    return multiplier == 1 ? value : value * 6 / 10;
}

void WinWindow::SetupDoubleReward() {
    float multiplier = 1;
    _addCoin = DoubleReward(_money > 0 ? _money : 100, multiplier);
    if (auto publisher = VelkManager::Instance()) publisher->DoubleCoin = multiplier;
    DoubleRewardButton->SetActive(true);
    DoubleRewardButton->Owner().SetLocalScale({});
    DoubleRewardText->SetupText(LocaleController::TranslateFormat("Windows.WinWindow.MoreCoins", _addCoin));
    DoubleRewardButton->Setup(_addCoin, {this, &WinWindow::OnRewardedVideoFinished});
    DoubleRewardButton->SetInteractable(false);
}

// ---- Showing what was earned

void WinWindow::OnShow() {
    TitleView->PlayShowAnimation();
    SoundHelper::ChangeMusicVolume(0.2f);
    SoundHelper::PlaySound(WinSound);
    for (const Ref<Engine::ParticleEffect>& effect : Celebration)
        if (effect) effect->Play();
}

void WinWindow::ShowRewardsAnimation() {
    _rewardsSequence = TweenHelper::ReplaceSequence(this, _rewardsSequence);
    for (const Ref<AnimatedCounter>& counter : {Stars, Coins}) {
        if (!counter->Owner().IsActiveSelf()) continue;
        _rewardsSequence.Append(Engine::ScaleTo(&counter->Owner(), 1, 0.3f).Ease(Engine::Ease::OutBack))
            .Call({counter.Get(), [counter] {
                       SoundHelper::PlaySound(SoundId("Coin"));
                       counter->StartAnimation(0.6f);
                   }});
    }
    _rewardsSequence.Append(Engine::FadeTo(TapText, 1, 0.5f))
        .Join(Engine::ScaleTo(&DoubleRewardButton->Owner(), 1, 0.5f).Ease(Engine::Ease::OutBack))
        .Call({this, &WinWindow::OnRewardsShown});
}

void WinWindow::OnRewardsShown() {
    SetInteractable(ContinueButton, true);
    SetInteractable(NextButton, true);
    DoubleRewardButton->SetInteractable(true);
}

void WinWindow::OnRewardedVideoFinished(bool success) {
    if (!success) return;
    Coins->ForceCompleteAnimation();
    Coins->SetupStartCount(_money);
    _money += _addCoin;
    Coins->Owner().SetActive(true);
    Coins->Owner().SetLocalScale({1, 1, 1});
    Coins->SetupEndCount(_money);
    Coins->StartAnimation(0.6f);
}

// ---- Leaving

void WinWindow::OnNext() {
    _isNextLevel = true;
    PlayRewardsAnimation();
}

// Once an opening, whichever button it was.
void WinWindow::PlayRewardsAnimation() {
    for (const Ref<AnimatedCounter>& counter : {Stars, Coins}) counter->ForceCompleteAnimation();
    for (const Ref<ButtonWrapper>& button : {ContinueButton, NextButton}) {
        button->RemoveAllListeners();
        SetInteractable(button, false);
    }
    DoubleRewardButton->SetInteractable(false);
    _rewardsSequence = TweenHelper::ReplaceSequence(this, _rewardsSequence)
                           .Append(Engine::FadeTo(TapText, 0, 0.5f))
                           .Join(Engine::FadeTo(TitleView->TitleFadeGroup, 0, 0.5f))
                           .Join(Engine::ScaleTo(&DoubleRewardButton->Owner(), 0, 0.5f));
    _hideSequence = TweenHelper::ReplaceSequence(this, _hideSequence)
                        .Wait(0.5f + BeforeHideWindowDelay)
                        .Call({this, &WinWindow::HideWindow});
}

void WinWindow::HideWindow() {
    SoundHelper::ChangeMusicVolume(1);
    if (auto publisher = VelkManager::Instance()) publisher->OnShowAdPlaque("game_win", false);
    Controller()->HideWhenSeen();
}

void WinWindow::OnHidden() const {
    auto level = GameState::TryGetManager<KitchenLevelManager>();
    if (!level) return;
    _isNextLevel && level->CanContinue() ? level->ShowStartLevelWindow() : level->ExitLevel();
}

void WinWindow::DeInit() {
    _rewardsSequence = TweenHelper::ResetSequence(_rewardsSequence);
    _hideSequence = TweenHelper::ResetSequence(_hideSequence);
    TitleView->DeInit();
    DifficultyGradeViewsGroup->DeInit();
    DoubleRewardButton->DeInit();
}

}  // namespace Zadodir
