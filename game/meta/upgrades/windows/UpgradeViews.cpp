#include "game/meta/upgrades/windows/UpgradeViews.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Info = UpgradeManager::Info;
using Group = UpgradesGroup;

// ---- Effects of the next level -----------------------------------------------------------------------

void UpgradeGroupIcon::Describe(Engine::Fields<UpgradeGroupIcon>& f) {
    f.Value("group", &UpgradeGroupIcon::UpgradesGroup);
}

void UpgradeGroupIcon::Init(const Info& upgradeInfo) {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    Owner().SetActive(upgradeInfo && upgrades && upgrades->IsUpgradeOpened(upgradeInfo) &&
                      upgrades->CheckGroup(upgradeInfo, UpgradesGroup));
}

void UpgradeValueView::Describe(Engine::Fields<UpgradeValueView>& f) {
    f.Base<UpgradeGroupIcon>();
    PARTS(f, ProgressRoot, FullProgressRoot, UpgradeValueBar, RightValueText);
    f.List("left_values", &UpgradeValueView::LeftValueTexts);
}

void UpgradeValueView::Init(const Info& upgradeInfo) {
    UpgradeGroupIcon::Init(upgradeInfo);
    if (Owner().IsActiveSelf()) Setup(upgradeInfo);
}

static int64_t WholeSeconds(Tarvik::TimeDelta time) {
    return time.Span / Engine::TicksPerSecond;
}

void UpgradeValueView::Setup(const Info& upgradeInfo) {
    const auto current = UpgradeManager::Instance()->GetCurrentUpgradeLevelInfo(upgradeInfo);
    const auto next = UpgradeManager::Instance()->GetNextUpgradeLevelInfo(upgradeInfo);
    if (UpgradesGroup == Group::Money) {
        SetupValues(Engine::ToText(current->FoodPrice), Engine::ToText(next->FoodPrice),
                    current->FoodPrice == next->FoodPrice);
    } else if (UpgradesGroup == Group::Time) {
        const int64_t left = WholeSeconds(next->CookingTime), right = WholeSeconds(current->CookingTime);
        SetupValues(Engine::ToText(left), Engine::ToText(right), left == right);
    } else {
        SetupValues("", "", false);
    }
    UpgradeValueBar->Setup(upgradeInfo, UpgradesGroup);
}

void UpgradeValueView::SetupValues(const std::string& leftValue, const std::string& rightValue, bool isFull) {
    ProgressRoot->SetActive(!isFull);
    FullProgressRoot->SetActive(isFull);
    const auto written = [this](const std::string& value) {
        return UpgradesGroup == Group::Time ? LocaleController::TranslateFormat("UI.Time.Seconds", value)
                                            : value;
    };
    for (const Ref<TextWrapper>& text : LeftValueTexts) text->SetupText(written(leftValue));
    RightValueText->SetupText(written(rightValue));
}

void UpgradeValueBar::Describe(Engine::Fields<UpgradeValueBar>& f) {
    PARTS(f, Fill);
    f.Value("value", &UpgradeValueBar::Value);
}

void UpgradeValueBar::Setup(const Info& upgradeInfo, Group group) {
    const auto share = [](float part, float whole) { return whole > 0 ? part / whole : 0; };
    const auto current = UpgradeManager::Instance()->GetCurrentUpgradeLevelInfo(upgradeInfo);
    const auto best = UpgradeManager::Instance()->GetMaxUpgradeLevelInfo(upgradeInfo);
    if (group == Group::Money)
        Value = share(static_cast<float>(current->FoodPrice), static_cast<float>(best->FoodPrice));
    if (group == Group::Time) Value = 1 - share(best->CookingTime.Sec(), current->CookingTime.Sec());
    FillUpdate();
}

void UpgradeValueBar::FillUpdate() {
    const Engine::Rect bar = Fill->Parent()->LocalRect();
    const float wanted = bar.Left() + bar.Width * (Value - 1);
    const float present = Fill->LocalPosition().X + Fill->LocalRect().Left();
    Fill->SetAnchoredPosition(Fill->AnchoredPosition() + Engine::Vec2{wanted - present, 0});
}

// ---- Progress ----------------------------------------------------------------------------------------

namespace {

struct Progress {
    int32_t Level, Most;
    bool IsDelivering;

    explicit Progress(const Info& upgrade)
        : Level(UpgradeManager::Instance()->GetCurrentUpgradeLevel(upgrade->Name)),
          Most(UpgradeManager::Instance()->GetMaxUpgradeLevel(upgrade)),
          IsDelivering(UpgradeManager::Instance()->IsDelivering(upgrade->Name)) {}

    bool HasPoint(int32_t point) const { return point <= std::max(Most - 1, 0); }
};

}  // namespace

void UpgradeLevelIndicator::Describe(Engine::Fields<UpgradeLevelIndicator>& f) {
    f.List("points", &UpgradeLevelIndicator::Points).Required();
    f.Value("default_sprite", &UpgradeLevelIndicator::DefaultSprite);
    f.Value("delivery_sprite", &UpgradeLevelIndicator::SelectedDefaultSprite);
    f.Value("upgrade_sprite", &UpgradeLevelIndicator::UpgradeSprite);
    f.Value("upgrade_selected_sprite", &UpgradeLevelIndicator::UpgradeSelectedSprite);
    PARTS(f, MaxUpgradeIndicator);
    f.Value("max_sprite", &UpgradeLevelIndicator::MaxUpgradeDefaultSprite);
    f.Value("max_selected_sprite", &UpgradeLevelIndicator::MaxUpgradeSelectedSprite);
}

void UpgradeLevelIndicator::Setup(const Info& upgradeInfo) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const bool isOpen = upgradeInfo && upgrades && upgrades->IsUpgradeOpened(upgradeInfo);
    Owner().SetActive(isOpen);
    if (!isOpen) return;
    const Progress progress(upgradeInfo);
    const bool isMax = upgrades->IsMaxUpgradeLevel(upgradeInfo->Name);
    MaxUpgradeIndicator->Owner().SetActive(isMax);
    for (size_t i = 0; i < Points.size(); ++i) {
        const auto point = static_cast<int32_t>(i);
        Points[i]->Owner().SetActive(!isMax && progress.HasPoint(point));
        const bool isReached = progress.Most == 0 || point < progress.Level;
        const bool comes = point == progress.Level && progress.IsDelivering;
        Points[i]->SetSprite(isReached ? _selected ? UpgradeSelectedSprite : UpgradeSprite
                             : comes   ? SelectedDefaultSprite
                                       : DefaultSprite);
    }
}

void UpgradeLevelIndicator::SetupSelect(bool selected) {
    _selected = selected;
    OnSelected();
}
void UpgradeLevelIndicator::OnSelected() {
    MaxUpgradeIndicator->SetSprite(_selected ? MaxUpgradeSelectedSprite : MaxUpgradeDefaultSprite);
}

void UpgradePanelLevelIndicator::Describe(Engine::Fields<UpgradePanelLevelIndicator>& f) {
    f.List("points", &UpgradePanelLevelIndicator::Points).Required();
    f.Value("default_sprite", &UpgradePanelLevelIndicator::DefaultSprite);
    f.Value("upgrade_sprite", &UpgradePanelLevelIndicator::UpgradeSprite);
    f.Value("delivery_sprite", &UpgradePanelLevelIndicator::DeliverySprite);
}

void UpgradePanelLevelIndicator::Setup(const Info& upgradeInfo) {
    Owner().SetActive(upgradeInfo && UpgradeManager::Instance());
    if (!upgradeInfo || !UpgradeManager::Instance()) return;
    const Progress progress(upgradeInfo);
    for (size_t i = 0; i < Points.size(); ++i) {
        const auto point = static_cast<int32_t>(i);
        Points[i]->Owner().SetActive(progress.HasPoint(point));
        const bool comes = point == progress.Level && progress.IsDelivering;
        const bool isMissing = point >= progress.Level && progress.Most != 0;
        Points[i]->SetSprite(comes ? DeliverySprite : isMissing ? DefaultSprite : UpgradeSprite);
    }
}

void UpgradePortionsView::Describe(Engine::Fields<UpgradePortionsView>& f) {
    PARTS(f, Text);
}

void UpgradePortionsView::Setup(const Info& upgradeInfo) {
    const bool hasBadge = upgradeInfo && UpgradeManager::Instance() && upgradeInfo->ShowBadge;
    const int32_t portions =
        hasBadge ? UpgradeManager::Instance()->GetCurrentUpgradeLevelInfo(upgradeInfo)->Portions : 0;
    Owner().SetActive(portions > 1);
    Text->SetupText(Engine::Format("{0}x", portions));
}

// ---- The lock ----------------------------------------------------------------------------------------

void UpgradeLockView::Describe(Engine::Fields<UpgradeLockView>& f) {
    f.Base<LockView>();
    PARTS(f, CanvasGroup);
    f.Value("Text", &UpgradeLockView::Text);
    f.Value("in_puzzle", &UpgradeLockView::InPuzzleChunk);
}

static UpgradeMark UnlockMark(bool inPuzzle) {
    return inPuzzle ? UpgradeMark::UnlockInPuzzle : UpgradeMark::UnlockInUpgradeItem;
}

bool UpgradeLockView::IsUpgradeOpened() const {
    return UpgradeManager::Instance() && UpgradeManager::Instance()->IsUpgradeOpened(_upgradeInfo);
}
bool UpgradeLockView::IsShownAnimation() const {
    return _upgradeInfo && UpgradeManager::Instance() &&
           UpgradeManager::Instance()->IsShown(UnlockMark(InPuzzleChunk), _upgradeInfo->Name);
}
void UpgradeLockView::SetShownAnimation() {
    if (_upgradeInfo && UpgradeManager::Instance())
        UpgradeManager::Instance()->AddShown(UnlockMark(InPuzzleChunk), _upgradeInfo->Name);
}

void UpgradeLockView::Init(const Info& upgradeInfo) {
    _sequence.Kill();  // the sequence may belong to the upgrade shown before
    SetupLockedState();
    if (!UpgradeManager::Instance()) return;
    _upgradeInfo = upgradeInfo;
    SetActive(!IsUpgradeOpened() || CanPlayAnimation());
    if (!Text) return;
    Text->Owner().SetActive(!CanPlayAnimation());
    Text->SetupText(LocaleController::TranslateFormat("Windows.UpgradesWindow.LockedUpgradeInfo",
                                                      Engine::ToText(upgradeInfo->OpenLevel)));
}

void UpgradeLockView::SetActive(bool active) {
    Owner().SetActive(active);
    Animation->Owner().SetActive(active);
    CanvasGroup->SetAlpha(active ? 1 : 0);
    CanvasGroup->SetBlocksTouches(active);
}

void UpgradeLockView::TryPlayOpeningAnimation() {
    if (!Owner().IsActiveSelf() || !CanPlayAnimation()) return;
    PlayUnlockAnimation();
    CanvasGroup->SetBlocksTouches(false);  // what the lock covers can be tapped at once
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(Engine::FadeTo(CanvasGroup, 0, 1.2f))
        .Call({this, &UpgradeLockView::HideOpened});
    SetShownAnimation();
}

// ---- A new level -------------------------------------------------------------------------------------

void UpgradeStateChangeAnimation::Describe(Engine::Fields<UpgradeStateChangeAnimation>& f) {
    PARTS(f, AnimationWrapper);
    f.Value("ParticleSystem", &UpgradeStateChangeAnimation::ParticleSystem);
    f.Value("in_puzzle", &UpgradeStateChangeAnimation::UseInPuzzle);
}

static UpgradeMark ChangeMark(bool inPuzzle) {
    return inPuzzle ? UpgradeMark::StateChangingInPuzzle : UpgradeMark::StateChangingInUpgradePanel;
}

void UpgradeStateChangeAnimation::Init(const Info& upgradeInfo) {
    UpgradeInfo = upgradeInfo;
    Hide();
}

void UpgradeStateChangeAnimation::Hide() {
    Owner().SetActive(false);
    if (ParticleSystem) ParticleSystem->Owner().SetActive(false);
}

bool UpgradeStateChangeAnimation::CanShowAnimation() const {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && UpgradeInfo && upgrades->IsUpgradeOpened(UpgradeInfo) &&
           !upgrades->IsShown(ChangeMark(UseInPuzzle), UpgradeInfo->Name) &&
           (upgrades->GetCurrentUpgradeLevel(UpgradeInfo->Name) > 0 ||
            upgrades->IsMaxUpgradeLevel(UpgradeInfo->Name));
}

void UpgradeStateChangeAnimation::TryPlayAnimation(bool loop) {
    const bool canShow = CanShowAnimation();
    Owner().SetActive(canShow);
    if (!canShow) return;
    if (ParticleSystem) {
        ParticleSystem->Clear();
        ParticleSystem->Owner().SetActive(true);
        ParticleSystem->Play();
    }
    AnimationWrapper->SetupAnimation("upgrade_looped", loop);
    AnimationWrapper->OnCompleteAnimation.Subscribe(this, &UpgradeStateChangeAnimation::OnAnimationComplete);
    UpgradeManager::Instance()->AddShown(ChangeMark(UseInPuzzle), UpgradeInfo->Name);
}

void UpgradeStateChangeAnimation::RunActionAfter(float seconds) {
    if (CompleteAction && AnimationWrapper->GetCurrentTime() >= seconds) std::exchange(CompleteAction, {})();
}

}  // namespace Zadodir
