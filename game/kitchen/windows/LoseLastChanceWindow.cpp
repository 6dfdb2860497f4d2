#include "game/kitchen/windows/LoseLastChanceWindow.h"

#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterInfo.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/hud/LevelLimitView.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/hud/LevelTypeUI.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapManager.h"
#include "game/kitchen/places/IPlace.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/PauseWindow.h"
#include "game/messages/LevelEvents.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Callback;
using Engine::Ref;
using Tarvik::EventManager;

// ---- LoseBoosterWindow

void LoseBoosterWindow::Describe(Engine::Fields<LoseBoosterWindow>& f) {
    PARTS(f, BoosterButton, GiveUpButton, BoosterButtonText);
    f.Value("BoostView", &LoseBoosterWindow::BoostView);
    f.Value("AdBoosterButton", &LoseBoosterWindow::AdBoosterButton);
    f.Value("GoOnButton", &LoseBoosterWindow::GoOnButton);
    f.Value("AdCountText", &LoseBoosterWindow::AdCountText);
    f.Value("Brings", &LoseBoosterWindow::Brings);
    f.Value("AdBrings", &LoseBoosterWindow::AdBrings);
}

std::string LoseBoosterWindow::Translate(std::string_view id) {
    return LocaleController::Translate("Windows.LoseLastChanceWindow." + std::string(id));
}

void LoseBoosterWindow::InitWindow() {
    ListenToAmount(false);
    _boosterUsed = false;
    // The player may still be tapping when the window appears, so these buttons ignore taps for a moment.
    for (const auto& button : {BoosterButton, GiveUpButton, AdBoosterButton})
        if (button) button->Get<TapGuard>()->GuardsAnything = true;
    auto tripleTap = TripleTapManager::Instance();
    auto boosters = BoosterManager::Instance();
    // TripleTapWindow and the recommendation of a booster offer another try from the kitchen, which an
    // event's level doesn't allow.
    if (GameState::Instance().Get<LevelController>().CurLevelId.IsEventLevel())
        _hideAction = {this, &LoseBoosterWindow::TryStartCompleteLevel};
    else if (tripleTap && tripleTap->ShouldShowTripleTapWindow())
        _hideAction = {this, &LoseBoosterWindow::TryShowTripleTap};
    else if (boosters && boosters->ShouldShowPostLevelRecommendation())
        _hideAction = {this, &LoseBoosterWindow::TryShowRecommendation};
    else
        _hideAction = {this, &LoseBoosterWindow::TryStartCompleteLevel};
    Controller()->Hidden().Then([self = Ref<LoseBoosterWindow>(this)] {
        if (self && !self->_boosterUsed) self->_hideAction();
    });
}

void LoseBoosterWindow::DeInitWindow() {
    BoosterButton->RemoveAllListeners();
    for (const auto& button : {AdBoosterButton, GoOnButton})
        if (button) button->RemoveAllListeners();
    _hideAction = {};
    _boostShown.Kill();
    ListenToAmount(false);
}

std::string LoseBoosterWindow::WhatComesOf(Zadodir::BoosterType type) {
    const bool isTime = type == BoosterType::AdditionalTime || type == BoosterType::AdTime;
    const char* id = AddedBy(type) == 0 ? "SecondChance" : isTime ? "Time" : "Guests";
    return LocaleController::TranslateFormat("Windows.LoseLastChanceWindow.Brings." + std::string(id),
                                             AddedBy(type));
}

static void SetInteractable(const Ref<ButtonWrapper>& button, bool can) {
    if (button->Button()) button->Button()->SetInteractable(can);
}

void LoseBoosterWindow::SetupByBooster(Zadodir::BoosterType boosterType, const Callback<>& action) {
    GiveUpButton->RemoveAllAndAddListener({this, &LoseBoosterWindow::OnGiveUp});
    const BoostersController& boosters = GameState::Instance().Get<BoostersController>();
    const bool isOffered = boosterType != Zadodir::BoosterType::None && boosters.GetBoosterInfo(boosterType);
    BoosterButton->Owner().SetActive(isOffered);
    SetInteractable(GiveUpButton, true);
    BoosterType = boosterType;
    SetupAdBooster();
    if (!isOffered) return;
    if (BoostView) BoostView->SetupDefaultView(boosterType);
    if (Brings) Brings->SetupText(WhatComesOf(boosterType));
    RefreshLabel();
    ListenToAmount(true);
    SetInteractable(BoosterButton, true);
    BoosterButton->RemoveAllAndAddListener({this, [this, action] { OnBoosterClick(action); }});
}

void LoseBoosterWindow::RefreshLabel() {
    const bool owns = GameState::Instance().Get<BoostersController>().HasBooster(BoosterType);
    BoosterButtonText->SetupText(Translate(owns ? "UseBoostButton" : "BuyBoostButton"));
}

// The key that is saved when the booster is used. The tutorial of the same name waits for it.
static const char* FirstUseKey(BoosterType type) {
    switch (type) {
        case BoosterType::AdditionalVisitors:
            return "FirstAdditionalVisitors";
        case BoosterType::AdditionalTime:
            return "FirstAdditionalTime";
        default:
            return nullptr;
    }
}

static BoosterType AdVariantOf(BoosterType type) {
    if (type == BoosterType::AdditionalTime) return BoosterType::AdTime;
    return type == BoosterType::AdditionalVisitors ? BoosterType::AdVisitor : BoosterType::None;
}

void LoseBoosterWindow::OnBoosterClick(const Callback<>& action) {
    ListenToAmount(false);
    auto boosters = BoosterManager::Instance();
    if (boosters && boosters->TryUseBooster(BoosterType)) {
        if (_adWatched) boosters->UseFreeBooster(AdVariantOf(BoosterType));
        action();
        _boosterUsed = true;
        SetInteractable(BoosterButton, false);
        SetInteractable(GiveUpButton, false);
        for (const auto& button : {AdBoosterButton, GoOnButton})
            if (button) SetInteractable(button, false);
        EventManager::Fire(Level_LastChanceBoosterUsed{LimitType, BoosterType});
        ShowUse();
        const char* firstUse = FirstUseKey(BoosterType);
        auto publisher = VelkManager::Instance();
        if (firstUse && publisher) publisher->LoadOrSaveData(firstUse, "1");
        return;
    }
    BoosterButton->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
    if (boosters) boosters->ShowBoosterWindow(BoosterType, true);
    ListenToAmount(true);
}

// Plays the booster's animation, then closes the window.
void LoseBoosterWindow::ShowUse() {
    float seconds = 0;
    if (BoostView) BoostView->OnSelectView(BoosterType);
    if (auto alive = BoostView.As<BoosterAnimationView>()) seconds = alive->AnimationSeconds();
    TweenHelper::ReplaceSequence(this, _boostShown).Wait(seconds).Call({this, [this] {
                                                                            Controller()->HideWhenSeen();
                                                                        }});
}

void LoseBoosterWindow::GoOn() {
    _hideAction = {};
    Controller()->Hide();
}

void LoseBoosterWindow::OnGiveUp() {
    Controller()->Hide();
}

void LoseBoosterWindow::ListenToAmount(bool listens) {
    _subscriptions.End();
    if (listens) _subscriptions.When<Booster_AmountChanged>(this, &LoseBoosterWindow::OnAmountChanged);
}
void LoseBoosterWindow::OnAmountChanged(const Booster_AmountChanged& e) {
    if (e.BoosterType == BoosterType && BoosterType != Zadodir::BoosterType::None) RefreshLabel();
}

// ---- The booster of an advert

AdAllowance LoseBoosterWindow::Adverts() const {
    // PreLevelAdBoostView takes its adverts from the same daily number.
    return {AdKind::RandomAdBoost, 3, AdPlacementType::PostLevelBoost};
}

void LoseBoosterWindow::SetupAdBooster() {
    _adWatched = false;
    if (!AdBoosterButton) return;
    SetInteractable(AdBoosterButton, true);
    SetInteractable(GoOnButton, true);
    AdBoosterButton->RemoveAllAndAddListener({this, &LoseBoosterWindow::OnAdClick});
    GoOnButton->RemoveAllAndAddListener({this, &LoseBoosterWindow::ApplyAdBooster});
    RefreshAdBooster();
    Adverts().Refresh({this, &LoseBoosterWindow::RefreshAdBooster});
}

void LoseBoosterWindow::RefreshAdBooster() {
    const Zadodir::BoosterType variant = AdVariantOf(BoosterType);
    const bool isPossible = variant != Zadodir::BoosterType::None;
    if (isPossible && AdBrings) AdBrings->SetupText(WhatComesOf(variant));
    AdCountText->SetupText(Adverts().Left());
    AdBoosterButton->Owner().SetActive(isPossible && !_adWatched && Adverts().IsOffered());
    GoOnButton->Owner().SetActive(_adWatched);
}

void LoseBoosterWindow::OnAdClick() {
    RefreshAdBooster();
    const auto watched = [self = Ref<LoseBoosterWindow>(this)] { return self && self->OnAdWatched(); };
    if (AdBoosterButton->Owner().IsActive())
        Adverts().Watch(watched, {this, &LoseBoosterWindow::RefreshAdBooster});
}

// The booster of a watched advert is only used when the player presses GoOnButton.
bool LoseBoosterWindow::OnAdWatched() {
    auto adverts = AdvertisementManager::Instance();
    const bool isOpen = Controller()->IsInteractable() || Controller()->IsSuspended();
    if (!adverts || _adWatched || _boosterUsed || !isOpen) return false;
    adverts->TryRequestReward_PostLevelBoost({this, [this](bool success) { _adWatched = success; }});
    return _adWatched;
}

void LoseBoosterWindow::ApplyAdBooster() {
    auto boosters = BoosterManager::Instance();
    if (!boosters || !boosters->UseFreeBooster(AdVariantOf(BoosterType)))
        return GoOnButton->Owner().SetActive(false);
    _boosterUsed = true;
    SetInteractable(GoOnButton, false);
    Controller()->Hide();
}

// ---- Without a booster

void LoseBoosterWindow::TryShowTripleTap() {
    if (auto tripleTap = TripleTapManager::Instance()) tripleTap->TryShowTripleTapWindow();
}
void LoseBoosterWindow::TryShowRecommendation() {
    if (auto boosters = BoosterManager::Instance()) boosters->TryShowPostLevelRecommendWindow();
}
void LoseBoosterWindow::TryStartCompleteLevel() {
    auto process = LevelProcessManager::Instance();
    if (!process) return;
    if (BoosterType == Zadodir::BoosterType::None && LimitType == LevelLimitType::nonLimit)
        process->LeaveLevel(false);
    else
        process->StartCompleteLevel(true);
}

// ---- LoseLastChanceWindow

void LoseLastChanceWindow::Describe(Engine::Fields<LoseLastChanceWindow>& f) {
    f.Base<LoseBoosterWindow>();
    PARTS(f, Header, TargetProgress, Reason, TargetBar, BrokenLimit, RunOut);
    f.Value("Bubble", &LoseLastChanceWindow::Bubble);
    f.Value("Losses", &LoseLastChanceWindow::Losses);
    f.Value("FullBoosterAmountView", &LoseLastChanceWindow::FullBoosterAmountView);
    f.Value("DifficultyGradeViewsGroup", &LoseLastChanceWindow::DifficultyGradeViewsGroup);
    f.Value("Question", &LoseLastChanceWindow::Question);
}

void LoseLastChanceWindow::InitWindow() {
    LoseBoosterWindow::InitWindow();
    if (Question) Question->SetActive(false);
    if (!LevelProcessManager::Instance() || !KitchenLevelManager::Instance()) return;
    ShowProgress();
    SoundHelper::ChangeMusicVolumeTemporary(0.15f, 2.75f);
    SoundHelper::PlaySound(SoundId("Level_lose"));
}

void LoseLastChanceWindow::ShowProgress() {
    auto level = KitchenLevelManager::Instance();
    auto target = level->TargetInfo();
    if (auto view = Owner().GetBelow<LevelTargetView>(Engine::Inactive::Include))
        view->SetupSpriteByType(target ? target->Type : LevelTarget::Unknown);
    const int32_t progress = LevelProcessManager::Instance()->CurLevelTargetProgress();
    const int32_t goal = target ? DifficultyDataUtil::GetDiffEffGoalNum(*target) : 0;
    TargetProgress->SetupText(Engine::Format("<color=#5f7bec>{0}<color=#374763>/{1}", progress, goal));
    TargetBar->SetProgress(goal > 0 ? static_cast<float>(progress) / goal : 0);
    if (DifficultyGradeViewsGroup) DifficultyGradeViewsGroup->Setup(level->CurrentLevelInfo());
    if (Losses) GiveUpPauseWindow::ShowLosses(*Losses);
}

void LoseLastChanceWindow::DeInitWindow() {
    LoseBoosterWindow::DeInitWindow();
    if (DifficultyGradeViewsGroup) DifficultyGradeViewsGroup->DeInit();
    _fixable = {};
}

void LoseLastChanceWindow::SetupByBooster(Zadodir::BoosterType boosterType, const Callback<>& action) {
    LoseBoosterWindow::SetupByBooster(boosterType, action);
    if (FullBoosterAmountView) FullBoosterAmountView->InitView(boosterType);
}

void LoseLastChanceWindow::InitLoseByLimit(LevelLimitType type, Ref<ILoseByLimitFixable> fixable) {
    _fixable = fixable;
    Header->SetupText(Translate("Title.LoseByLimit"));
    Reason->SetupText(Translate("Reason." + Engine::EnumName(type)));
    BrokenLimit->Owner().SetActive(true);
    BrokenLimit->SetupLimitSprite(type, true);
    RunOut->Owner().SetActive(false);
    auto fix = [type, fixable] {
        if (auto process = LevelProcessManager::Instance()) process->FixLoseByLimit(type, fixable);
    };
    SetupByBooster(Zadodir::BoosterType::SecondChance, {this, fix});
    LimitType = type;
}

void LoseLastChanceWindow::InitLoseByTime() {
    Header->SetupText(Translate("Title.LoseByTime"));
    ShowMissing(LevelType::Time);
    SetupByBooster(Zadodir::BoosterType::AdditionalTime, {});
    LimitType = LevelLimitType::nonLimit;
}

void LoseLastChanceWindow::InitLoseByVisitor() {
    Header->SetupText(Translate("Title.LoseByVisitor"));
    ShowMissing(LevelType::Visitors);
    SetupByBooster(Zadodir::BoosterType::AdditionalVisitors, {});
    LimitType = LevelLimitType::nonLimit;
}

void LoseLastChanceWindow::GoBack() {
    if (!GiveUpButton->Button()->IsInteractable()) return;  // a booster is being used
    const Ref<TapGuard> guard = GiveUpButton->Get<TapGuard>();
    if (!guard->LetsThrough()) return;
    if (!Question || Question->IsActiveSelf()) return OnGiveUp();
    Question->SetActive(true);
    guard->IgnoreTaps();  // the question must be seen first
}

// The part of the goal that falls to the booster's seconds, or to the dishes that its guests will order: the
// level's orders begin anew with them.
static float WorthOf(BoosterType booster, int32_t goal) {
    auto balance = AutobalanceManager::Instance();
    if (!balance) return static_cast<float>(goal) / 3;
    auto added = static_cast<float>(AddedBy(booster)), whole = balance->Timer().Sec();
    if (balance->Timer().IsZero()) {
        const auto& orders = balance->Orders();
        const auto dishes = [&](size_t guests) {
            size_t count = 0;
            for (size_t i = 0; i < std::min(guests, orders.size()); ++i) count += orders[i].Aliases.size();
            return static_cast<float>(count);
        };
        added = dishes(static_cast<size_t>(AddedBy(booster)));
        whole = dishes(orders.size());
    }
    return static_cast<float>(goal) * added / std::max(whole, 1.0f);
}

void LoseLastChanceWindow::ShowMissing(LevelType runOut) {
    BrokenLimit->Owner().SetActive(false);
    RunOut->Owner().SetActive(true);
    RunOut->SetupSpriteByType(runOut);
    auto level = KitchenLevelManager::Instance();
    auto process = LevelProcessManager::Instance();
    auto info = level ? level->CurrentLevelInfo() : nullptr;
    if (!process || !info || !info->TargetInfo) return Reason->SetupText("");
    const int32_t goal = DifficultyDataUtil::GetDiffEffGoalNum(*info->TargetInfo);
    const int32_t missing = std::max(goal - process->CurLevelTargetProgress(), 0);
    const float worth = WorthOf(runOut == LevelType::Time ? Zadodir::BoosterType::AdditionalTime
                                                          : Zadodir::BoosterType::AdditionalVisitors,
                                goal);
    const bool isClose = missing * 3 <= goal && static_cast<float>(missing) <= worth;
    const char* how = isClose ? "Reason.Missing" : "Reason.MissingMuch";
    Reason->SetupText(Engine::Format(Translate(how), missing, info->TargetIconMarkup()));
}

void LoseLastChanceWindow::TryStartCompleteLevel() {
    auto level = KitchenLevelManager::Instance();
    if (level && level->ShouldWarnOnLeave() &&
        level->TryShowLeaveWarning(level->CurrentLevelId, BoosterType, _fixable, LimitType))
        return;
    LoseBoosterWindow::TryStartCompleteLevel();
}

}  // namespace Zadodir
