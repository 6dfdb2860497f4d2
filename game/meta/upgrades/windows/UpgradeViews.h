// Small views of an upgrade, such as its progress and its lock.
#pragma once

#include "engine/tween/Tween.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/controls/LockView.h"

namespace Engine {
class CanvasGroup;
class Image;
class ParticleEffect;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class TextWrapper;
class UiSkeletonWrapper;

// An icon that is shown for opened upgrades of its `UpgradesGroup`.
class UpgradeGroupIcon : public Engine::Component {
public:
    Zadodir::UpgradesGroup UpgradesGroup{};

    virtual void Init(const UpgradeManager::Info& upgradeInfo);
    void Hide() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<UpgradeGroupIcon>& f);
};

// Compares a food's price or a cooking time with that of the upgrade's last level.
class UpgradeValueBar final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Fill;  // as wide as the bar, and moved to the left by the missing part
    float Value = 0;                   // 0 to 1

    void Setup(const UpgradeManager::Info& upgradeInfo, UpgradesGroup group);
    void FillUpdate();

    static void Describe(Engine::Fields<UpgradeValueBar>& f);
};

// A food's price or a cooking time, now and with the upgrade's next level. For a time, the next value is on
// the left.
class UpgradeValueView final : public UpgradeGroupIcon {
public:
    // `ProgressRoot` is shown if the next level changes the shown value, else `FullProgressRoot`.
    Engine::Ref<Engine::Object> ProgressRoot, FullProgressRoot;
    Engine::Ref<Zadodir::UpgradeValueBar> UpgradeValueBar;
    std::vector<Engine::Ref<TextWrapper>> LeftValueTexts;
    Engine::Ref<TextWrapper> RightValueText;

    void Init(const UpgradeManager::Info& upgradeInfo) override;
    void Setup(const UpgradeManager::Info& upgradeInfo);
    void SetupValues(const std::string& leftValue, const std::string& rightValue, bool isFull);

    static void Describe(Engine::Fields<UpgradeValueView>& f);
};

// The points for an upgrade's levels in the upgrades list. When the upgrade has its last level,
// `MaxUpgradeIndicator` is shown instead.
class UpgradeLevelIndicator final : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::Image>> Points;
    // `DefaultSprite` marks levels to come, `SelectedDefaultSprite` the level that is being delivered.
    std::shared_ptr<const Engine::Sprite> DefaultSprite, SelectedDefaultSprite;
    std::shared_ptr<const Engine::Sprite> UpgradeSprite, UpgradeSelectedSprite;  // for reached levels
    Engine::Ref<Engine::Image> MaxUpgradeIndicator;
    std::shared_ptr<const Engine::Sprite> MaxUpgradeDefaultSprite, MaxUpgradeSelectedSprite;

    void Setup(const UpgradeManager::Info& upgradeInfo);
    void SetupSelect(bool selected);  // the points change with the next `Setup`
    void OnSelected();

    static void Describe(Engine::Fields<UpgradeLevelIndicator>& f);

private:
    bool _selected = false;
};

// The points for an upgrade's levels in `UpgradePanel`.
class UpgradePanelLevelIndicator final : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::Image>> Points;
    std::shared_ptr<const Engine::Sprite> DefaultSprite, UpgradeSprite, DeliverySprite;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePanelLevelIndicator>& f);
};

// The padlock on an upgrade, in the list or in the puzzle.
class UpgradeLockView final : public GraphicsLockView {
public:
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<TextWrapper> Text;  // tells when the upgrade opens; may be absent
    // The puzzle and the list each show the opening once.
    bool InPuzzleChunk = false;

    void Init(const UpgradeManager::Info& upgradeInfo);
    void TryPlayOpeningAnimation();
    void SetActive(bool active);

    bool IsUpgradeOpened() const;
    bool IsShownAnimation() const;
    void SetShownAnimation();
    bool CanPlayAnimation() const { return IsUpgradeOpened() && !IsShownAnimation(); }

    static void Describe(Engine::Fields<UpgradeLockView>& f);

private:
    void HideOpened() { SetActive(false); }

    UpgradeManager::Info _upgradeInfo;
    Engine::OwnedSequence _sequence;
};

// A badge such as "2x": how many places the upgraded machine has.
class UpgradePortionsView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePortionsView>& f);
};

// An animation for an upgrade's new level. The upgrade's picture changes meanwhile.
class UpgradeStateChangeAnimation : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> AnimationWrapper;
    Engine::Ref<Engine::ParticleEffect> ParticleSystem;  // may be absent
    // The puzzle and the upgrade panel each show a new level once.
    bool UseInPuzzle = false;
    UpgradeManager::Info UpgradeInfo;

    void Init(const UpgradeManager::Info& upgradeInfo);
    void Hide();
    virtual bool CanShowAnimation() const;
    bool IsChanging(const UpgradeManager::Info& upgradeInfo) const {  // true while the old picture is shown
        return CompleteAction && Owner().IsActiveSelf() && UpgradeInfo == upgradeInfo;
    }
    void TryPlayAnimation(bool loop);
    void SetupCompleteAction(Engine::Callback<> action) { CompleteAction = std::move(action); }
    void SetupCompleteAnimationAction(Engine::Callback<> action) {
        _completeAnimationAction = std::move(action);
    }

    static void Describe(Engine::Fields<UpgradeStateChangeAnimation>& f);

    void Step() override { RunActionAfter(0.3f); }

protected:
    Engine::Callback<> CompleteAction;  // called once, during the animation

    void RunActionAfter(float seconds);

private:
    void OnAnimationComplete() { _completeAnimationAction(); }

    Engine::Callback<> _completeAnimationAction;  // called when the animation ends
};

}  // namespace Zadodir
