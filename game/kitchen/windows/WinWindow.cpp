#include "game/kitchen/windows/WinWindow.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/adsystem/IAdSystem.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/DoubleRewardButton.h"
#include "game/kitchen/windows/WinWindowTitleView.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/rewards/views/SoftCurrencyRewardItemView.h"
#include "game/publisher/VelkManager.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

const SoundId WinWindow::WinSound("Level_win");

void WinWindow::Describe(Engine::Fields<WinWindow>& f) {
    f.Base<BaseRewardWindow>();
    PARTS(f, TapText, ContinueButton, BesideNext, OnlyWay, NextPlace, TitleView, DifficultyGradeViewsGroup,
          PrestigeLevelView, DoubleRewardButton, DoubleRewardText);
    f.List("celebration", &WinWindow::Celebration);
}

Ref<NextLevelButton> WinWindow::NextButton() {
    auto level = KitchenLevelManager::Instance();
    return level && level->CanContinue() ? UiManager::FindUi<NextLevelButton>() : nullptr;
}

static Ref<AnimatedCounter> CounterOf(const BaseRewardItemView& view) {
    Ref<RewardCountView> count = view.ActiveCountView();
    return count ? count->AnimatedCounter() : nullptr;
}

// ---- Set-up

void WinWindow::Init() {
    BaseRewardWindow::Init();
    TitleView->Init({this, [this] { ShowRewardsAnimation(true); }});
    TapText->SetAlpha(0);
    TapText->SetBlocksTouches(false);  // taps speed up the rewards
    Controller()->SetCanBeHiddenByPlayer(false);

    _isNextLevel = _isLeaving = false;
    _speed = 1;
    ContinueButton->RemoveAllAndAddListener({this, &WinWindow::Leave}, true);
    ContinueButton->Button()->SetInteractable(false);
    ContinueButton->Get<TapGuard>()->GuardsAnything = false;
    ContinueButton->Get<TapGuard>()->IgnoreTaps();
    const bool isEvent = GameState::Instance().Get<LevelController>().CurLevelId.IsEventLevel();
    for (const Ref<LocaleText>& way : ContinueButton->Owner().AllBelow<LocaleText>(Engine::Inactive::Include))
        way->SetupId(isEvent ? "Windows.Events.StrikeEventWindow.Go" : "Windows.WinWindow.Home");
    const Ref<NextLevelButton> next = NextButton();
    const bool hasNext = next.IsAlive();
    BesideNext->SetActive(hasNext);
    OnlyWay->SetActive(!hasNext);
    NextPlace->SetActive(hasNext);
    // Without a next level the button is inactive, but boosters still fly to it.
    if (auto button = UiManager::FindUi<NextLevelButton>()) button->Owner().SetActive(hasNext);
    if (next) {
        next->UpdateView();
        next->Button->RemoveAllAndAddListener({this, &WinWindow::OnNext}, true);
    }
    SetupDifficulty();
    SetupDoubleReward();
}

void WinWindow::SetupDifficulty() {
    auto level = KitchenLevelManager::Instance();
    const bool isPrestige = level && level->PreviousLevelId.IsPrestigeLevel();
    PrestigeLevelView->SetActive(isPrestige);
    if (isPrestige) {
        DifficultyGradeViewsGroup->Setup(DifficultyGrade::Normal);  // hides the sign of hard levels
        return DifficultyGradeViewsGroup->DeInit();
    }
    // After a win, the current level is usually already the next one.
    auto info = level ? level->PreviousLevelInfo() : nullptr;
    if (level && !info) info = level->CurrentLevelInfo();
    DifficultyGradeViewsGroup->Setup(info);
}

int32_t WinWindow::DoubleReward(int32_t value, float& multiplier) {
    multiplier = value >= 200 && value <= 450 ? 0.6f : 1;
    if (value > 450) return 300;
    return multiplier == 1 ? value : value * 6 / 10;
}

void WinWindow::SetupDoubleReward() {
    _money = {.Name = Engine::EnumName(CurrencyType::Soft), .Type = RewardItemType::Currency};
    auto view = RewardHolder() ? RewardHolder()->GetCurrentRewardView(_money.Type, _money.Name) : nullptr;
    if (view) _money = view->RewardItemInfo;
    float multiplier = 1;
    _addCoin = DoubleReward(_money.Value > 0 ? _money.Value : 100, multiplier);
    if (auto publisher = VelkManager::Instance()) publisher->DoubleCoin = multiplier;
    DoubleRewardButton->SetActive(true);
    DoubleRewardButton->Owner().SetLocalScale({});
    DoubleRewardText->SetupText(LocaleController::TranslateFormat("Windows.WinWindow.MoreCoins", _addCoin));
    DoubleRewardButton->Setup(_addCoin, {this, &WinWindow::OnRewardedVideoFinished});
    DoubleRewardButton->SetInteractable(false);
}

// ---- Rewards

void WinWindow::OnShow() {
    TitleView->PlayShowAnimation();
    SoundHelper::ChangeMusicVolume(0.2f);
    SoundHelper::PlaySound(WinSound);
    for (const Ref<Engine::ParticleEffect>& effect : Celebration)
        if (effect) effect->Play();
}

void WinWindow::ShowRewardsAnimation(bool fireEndEvent) {
    BaseRewardWindow::ShowRewardsAnimation(false);
    RewardsSequence.Append(Engine::FadeTo(TapText, 1, 0.5f))
        .Join(Engine::ScaleTo(&DoubleRewardButton->Owner(), 1, 0.5f).Ease(Engine::Ease::OutBack))
        .Call({this, [this, fireEndEvent] { OnRewardsShown(fireEndEvent); }})
        .TimeScale(_speed);
}

// The first taps may still be meant for the kitchen.
void WinWindow::PointerClicked(const Engine::Pointer&) {
    if (_isLeaving || !ContinueButton->Get<TapGuard>()->LetsThrough()) return;
    _speed = 4;
    TitleView->SetSpeed(_speed);
    RewardsSequence.SetTimeScale(_speed);
}

// The player may still be tapping to speed up the rewards.
static void AwaitEndOfTaps(const Ref<ButtonWrapper>& button, double seconds = TapGuard::TimeToSee) {
    const Ref<TapGuard> guard = button->Owner().GetOrAdd<TapGuard>();
    guard->GuardsAnything = true;
    guard->IgnoreTaps(seconds);
}

void WinWindow::OnRewardsShown(bool fireEndEvent) {
    AwaitEndOfTaps(ContinueButton);
    AwaitEndOfTaps(DoubleRewardButton->RewardButton);
    TapText->SetBlocksTouches(true);
    ContinueButton->Button()->SetInteractable(true);
    if (Ref<NextLevelButton> next = NextButton()) {
        RaiseHud(next->Owner());
        next->Show(false);
        AwaitEndOfTaps(next->Button, 2 * TapGuard::TimeToSee);  // it slides in first
    }
    DoubleRewardButton->SetInteractable(true);
    if (fireEndEvent) Tarvik::EventManager::Fire(RewardWindow_ShowItemsAnimCompleted{});
}

// Adds the coins of the advert to the reward that the window shows.
void WinWindow::OnRewardedVideoFinished(bool success) {
    if (!success || _isLeaving || !RewardHolder()) return;
    const int32_t before = _money.Value;
    _money.Value += _addCoin;
    RewardHolder()->AddOrUpdateReward(_money);
    auto view = RewardHolder()->GetCurrentRewardView(_money.Type, _money.Name);
    if (auto coins = view->Get<SoftCurrencyRewardItemView>()) coins->SetupDoubleCoins();
    Engine::PunchScale(&view->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 3});
    if (Ref<AnimatedCounter> counter = CounterOf(*view)) {
        counter->SetupStartCount(before);
        counter->SetupEndCount(_money.Value);
        counter->StartAnimation(0.6f);
    }
}

// ---- Closing

void WinWindow::OnNext() {
    _isNextLevel = true;
    Leave();
}

void WinWindow::PlayRewardsAnimation(bool /*replaceSequence*/, bool fireEndEvent) {
    if (std::exchange(_isLeaving, true)) return;
    if (RewardHolder())
        for (const Ref<BaseRewardItemView>& view : RewardHolder()->ActiveItems())
            if (Ref<AnimatedCounter> counter = CounterOf(*view)) counter->ForceCompleteAnimation();
    ContinueButton->RemoveAllListeners();
    ContinueButton->Button()->SetInteractable(false);
    if (Ref<NextLevelButton> next = NextButton()) {
        next->Button->RemoveAllListeners();
        next->Hide(false);
    }
    DoubleRewardButton->SetInteractable(false);

    TweenHelper::ReplaceSequence(this, RewardsSequence)
        .Append(Engine::FadeTo(TapText, 0, 0.5f))
        .Join(Engine::FadeTo(TitleView->TitleFadeGroup, 0, 0.5f))
        .Join(Engine::ScaleTo(&DoubleRewardButton->Owner(), 0, 0.5f));
    BaseRewardWindow::PlayRewardsAnimation(false, fireEndEvent);
    RewardsSequence.Call({this, &WinWindow::OnRewardsGone});
    // Closes the window even if rewards are still flying by then.
    if (auto publisher = VelkManager::Instance())
        publisher->StartDelayedCall({this, [this] { HideAfterDelay(0.1f); }}, 2.2f, true);
}

void WinWindow::OnRewardsGone() {
    const Engine::Callback<bool> hide{this, [this](bool) { HideAfterDelay(BeforeHideWindowDelay); }};
    auto adverts = AdvertisementManager::Instance();
    if (adverts && !TutorialsManager::IsAnyActive())
        adverts->TryShowInterstitialEndOfLevel(hide);
    else
        hide(false);
}

void WinWindow::HideAfterDelay(float seconds) {
    if (!_isLeaving) return;
    _hideSequence = TweenHelper::CreateSequence(this).Wait(seconds).Call({this, &WinWindow::End});
}

static bool IsAdvertOver() {
    return !AdvertisementController::AdSystem().IsShowing();
}

void WinWindow::End() {
    if (!std::exchange(_isLeaving, false)) return;
    SoundHelper::ChangeMusicVolume(1);
    if (auto publisher = VelkManager::Instance()) publisher->OnShowAdPlaque("game_win", false);
    IsAdvertOver() ? HideWindow() : static_cast<void>(Run(HideAfterAdvert()));
}

// Otherwise, the next scene could begin behind the advert.
Engine::Task WinWindow::HideAfterAdvert() {
    co_await Engine::Until(IsAdvertOver);
    HideWindow();
}

void WinWindow::OnHidden() {
    auto level = KitchenLevelManager::Instance();
    if (!level) return;
    _isNextLevel && level->CanContinue() ? level->ShowStartLevelWindow() : level->ExitLevel();
}

void WinWindow::DeInit() {
    BaseRewardWindow::DeInit();
    _hideSequence.Kill();
    TitleView->DeInit();
    DifficultyGradeViewsGroup->DeInit();
    DoubleRewardButton->DeInit();
}

}  // namespace Zadodir
