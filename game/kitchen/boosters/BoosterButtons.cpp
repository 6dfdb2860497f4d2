#include "game/kitchen/boosters/BoosterButtons.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/views/HintView.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- SelectableBoosterButton -------------------------------------------------------------------------

void SelectableBoosterButton::Describe(Engine::Fields<SelectableBoosterButton>& f) {
    f.Base<ButtonWrapper>();
    f.Value("type", &SelectableBoosterButton::BoosterType);
    f.Value("hide_if_locked", &SelectableBoosterButton::HideBoostIfLocked);
    PARTS(f, BoosterView, Amount, PlusIcon, LockBack);
    f.Value("hide_amount_when_selected", &SelectableBoosterButton::HideAmountWhenSelected);
    f.Value("Back", &SelectableBoosterButton::Back);
    f.Value("activation_sound", &SelectableBoosterButton::ActivationSound);
    f.Value("deactivation_sound", &SelectableBoosterButton::DeactivationSound);
}

Ref<BoosterManager> SelectableBoosterButton::Boosters() {
    return BoosterManager::Instance();
}
void SelectableBoosterButton::SetPressable(bool pressable) {
    if (Button()) Button()->SetInteractable(pressable);
}
bool SelectableBoosterButton::HasAdBooster() const {
    return Boosters()->HasAdBoosterForLevel(BoosterType, LevelInfo ? LevelInfo->Id : LevelId::Empty);
}

// For a prestige level, the id in LevelInfo is that of a normal level.
bool SelectableBoosterButton::CanHelp() const {
    if (!LevelInfo) return true;
    const auto levels = BaseLevelManager::Instance();
    const bool isPrestige = levels && levels->CurrentLevelId.IsPrestigeLevel();
    return BoosterManager::CanHelpIn(BoosterType, isPrestige ? levels->CurrentLevelId : LevelInfo->Id);
}

void SelectableBoosterButton::SetSelected(bool selected) {
    _isSelected = selected;
    UpdateView();
    EventManager::Fire(Booster_Selected{BoosterType});
}

void SelectableBoosterButton::Setup(Zadodir::BoosterType type,
                                    std::shared_ptr<const Zadodir::LevelInfo> levelInfo) {
    LevelInfo = std::move(levelInfo);
    if (!Boosters()) return;
    BoosterType = type;
    EventManager::Subscribe<Booster_AmountChanged>(this, &SelectableBoosterButton::OnAmountChanged);
    _isUnlocked = Boosters()->IsBoosterUnlocked(type);
    if (!_isUnlocked || !CanHelp()) return SetSelected(false);

    _isSettled = Boosters()->IsBoosterActive(type) || HasAdBooster();
    SetupAction();
    _isEndless = Boosters()->IsEndlessBooster(type);
    SetSelected(_isSettled || _isEndless);
    EventManager::Subscribe<Booster_EndlessChanged>(this, &SelectableBoosterButton::OnEndlessChanged);
    if (Boosters()->IsBoosterUnlockShown(type)) return;
    Boosters()->ShownBoosterUnlock(type);
    ShowUnlockAnimation();
}

void SelectableBoosterButton::SetupAction() {
    RemoveAllListeners();
    if (!_isSettled) AddListener({this, &SelectableBoosterButton::Toggle});
}

void SelectableBoosterButton::Toggle() {
    if (!Boosters() || HasAdBooster()) return;
    if (!Boosters()->HasBooster(BoosterType)) return Boosters()->ShowBoosterWindow(BoosterType, false);
    SetSelected(!_isSelected);
    SoundHelper::PlaySound(_isSelected ? ActivationSound : DeactivationSound);
}

void SelectableBoosterButton::UpdateView() {
    if (!Boosters()) return;
    _isUnlocked = Boosters()->IsBoosterUnlocked(BoosterType);
    _isEndless = Boosters()->IsEndlessBooster(BoosterType);
    const bool isAvailable = Boosters()->HasBooster(BoosterType) || HasAdBooster();
    Owner().SetActive(CanHelp() && (_isUnlocked || !HideBoostIfLocked));
    SetPressable(!_isUnlocked || !_isEndless);
    if (!_isUnlocked) {
        if (HideBoostIfLocked) return;
        SetupLockedView(true);
        return BoosterView->SetupInactiveView(BoosterType);
    }
    if (Back) Back->SetActive(true);
    LockBack->SetActive(false);
    Amount->InitView(BoosterType);
    if (_isSelected)
        BoosterView->OnSelectView(BoosterType);
    else
        BoosterView->SetupDefaultView(BoosterType);
    const bool showsAmount = !_isSelected || !HideAmountWhenSelected;
    Amount->Owner().SetActive(showsAmount && isAvailable);
    PlusIcon->SetActive(showsAmount && !isAvailable);
}

void SelectableBoosterButton::SetupLockedView(bool hideUnlockedView) {
    LockBack->SetActive(true);
    if (!hideUnlockedView) return;
    if (Back) Back->SetActive(false);
    PlusIcon->SetActive(false);
    Amount->Owner().SetActive(false);
}

void SelectableBoosterButton::TryLockBooster() {
    if (!_isSelected) return;
    _isSettled = true;
    SetupAction();
}

void SelectableBoosterButton::ForceSelect(Zadodir::BoosterType type) {
    if (type == BoosterType && Boosters() && CanHelp() && (Boosters()->HasBooster(type) || HasAdBooster()))
        SetSelected(true);
}

void SelectableBoosterButton::OnEndlessChanged(const Booster_EndlessChanged& e) {
    if (e.BoosterType != BoosterType || e.Active == _isSelected) return;
    auto level = LevelProcessManager::Instance();
    if (level && level->IsLevelActive())
        UpdateView();
    else
        SetSelected(e.Active);
}

void SelectableBoosterButton::OnAmountChanged(const Booster_AmountChanged& e) {
    if (e.BoosterType != BoosterType || !Boosters()) return;
    // Whoever buys a booster can use it at once.
    if (_isUnlocked != Boosters()->IsBoosterUnlocked(BoosterType)) return Setup(BoosterType, LevelInfo);
    UpdateView();
}

// ---- In windows --------------------------------------------------------------------------------------

void WindowSelectableBoosterButton::Describe(Engine::Fields<WindowSelectableBoosterButton>& f) {
    f.Base<SelectableBoosterButton>();
    PARTS(f, LockView, HintView, SelectedBack, SelectedIcon);
    f.Value("RecommendedIcon", &WindowSelectableBoosterButton::RecommendedIcon);
    f.Value("EndlessBoosterTimer", &WindowSelectableBoosterButton::EndlessBoosterTimer);
}

void WindowSelectableBoosterButton::Setup(Zadodir::BoosterType type,
                                          std::shared_ptr<const Zadodir::LevelInfo> levelInfo) {
    SelectableBoosterButton::Setup(type, std::move(levelInfo));
    if (!IsUnlocked()) {
        HintView->Init();
        HintView->SetupText(type);
        AddListener({this, &WindowSelectableBoosterButton::ShowHint});
    }
    if (!RecommendedIcon) return;
    RecommendedIcon->Owner().SetActive(IsRecommended());
    RecommendedIcon->SetAlpha(_isUnlockPlaying ? 0 : 1);
}

bool WindowSelectableBoosterButton::IsRecommended() const {
    return IsUnlocked() && !IsEndless() && LevelInfo &&
           BoosterManager::GetRecommendedBooster(*LevelInfo) == BoosterType;
}

void WindowSelectableBoosterButton::ShowHint() {
    HintView->Show();
}

void WindowSelectableBoosterButton::UpdateView() {
    SelectableBoosterButton::UpdateView();
    if (IsUnlocked()) {
        if (_isUnlockPlaying) {
            SetPressable(false);
            LockBack->SetActive(true);
        } else {
            HintView->Hide(true);
            LockView->Owner().SetActive(false);
        }
    }
    SelectedBack->Owner().SetActive(Selected());
    SelectedIcon->SetActive(Selected() && !IsEndless());
    if (EndlessBoosterTimer) EndlessBoosterTimer->Setup(BoosterType);
}

void WindowSelectableBoosterButton::SetupLockedView(bool hideUnlockedView) {
    SelectableBoosterButton::SetupLockedView(hideUnlockedView);
    LockView->Owner().SetActive(true);
    LockView->SetupLockedState(BoosterType);
    if (RecommendedIcon) RecommendedIcon->Owner().SetActive(false);
    if (!hideUnlockedView) return;
    SelectedIcon->SetActive(false);
    if (EndlessBoosterTimer) EndlessBoosterTimer->Owner().SetActive(false);
}

void WindowSelectableBoosterButton::ShowUnlockAnimation() {
    SetupLockedView(true);
    _isUnlockPlaying = true;
    SetPressable(false);
    TweenHelper::ReplaceSequence(this, _unlock)
        .Wait(0.2f)
        .Call({this, [this] { LockView->PlayUnlockAnimation(); }})
        .Wait(0.65f)
        .Call({this, &WindowSelectableBoosterButton::UpdateView})
        .Append(FadeTo(LockView->FadeGroup, 0, 0.5f));
    if (RecommendedIcon) _unlock.Join(FadeTo(RecommendedIcon, 1, 0));
    _unlock.Call({this, &WindowSelectableBoosterButton::OnUnlockShown});
}

void WindowSelectableBoosterButton::OnUnlockShown() {
    _isUnlockPlaying = false;
    SetupAction();
    UpdateView();
}

void WindowSelectableBoosterButton::Disabled() {
    TweenHelper::ResetSequence(_unlock);
    _wasInterrupted = std::exchange(_isUnlockPlaying, false);
}

void WindowSelectableBoosterButton::Enabled() {
    if (std::exchange(_wasInterrupted, false)) OnUnlockShown();
}

// ---- In the level ------------------------------------------------------------------------------------

void SelectableInLevelBoosterButton::Describe(Engine::Fields<SelectableInLevelBoosterButton>& f) {
    f.Base<SelectableBoosterButton>();
    PARTS(f, EndlessView);
}

void SelectableInLevelBoosterButton::UpdateView() {
    SelectableBoosterButton::UpdateView();
    if (!Boosters()) return;
    const bool isFree =
        IsUnlocked() && (IsEndless() || Boosters()->IsFreeInLevelBoostActivation(BoosterType));
    EndlessView->SetActive(isFree && !Selected());
    SetPressable(true);
    if (!isFree) return;
    Amount->Owner().SetActive(false);
    PlusIcon->SetActive(false);
}

// ---- BoosterLayout -----------------------------------------------------------------------------------

void BoosterLayout::Describe(Engine::Fields<BoosterLayout>& f) {
    f.List("types", &BoosterLayout::BoosterTypes);
}

void BoosterLayout::Init(const std::shared_ptr<const LevelInfo>& levelInfo) {
    _buttons = Owner().AllBelow<SelectableBoosterButton>(Engine::Inactive::Include);
    for (size_t i = 0; i < std::min(_buttons.size(), BoosterTypes.size()); ++i)
        _buttons[i]->Setup(BoosterTypes[i], levelInfo);
}

std::vector<BoosterType> BoosterLayout::ActiveBoosters() const {
    std::vector<BoosterType> active;
    for (const Ref<SelectableBoosterButton>& button : _buttons)
        if (button && button->Selected()) active.push_back(button->BoosterType);
    return active;
}

void BoosterLayout::ForceSelectBooster(BoosterType type, bool lockAfter) {
    for (const Ref<SelectableBoosterButton>& button : _buttons) {
        button->ForceSelect(type);
        if (lockAfter && button->BoosterType == type) button->TryLockBooster();
    }
}

void BoosterLayout::TryLockBoosters() {
    for (const Ref<SelectableBoosterButton>& button : _buttons) button->TryLockBooster();
}

}  // namespace Zadodir
