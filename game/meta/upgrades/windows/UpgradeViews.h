// Parts of windows that show an upgrade: the effects of its next level, its progress, and its lock. Each
// reads the scene's `UpgradeManager` when it is set up, and is empty if there is none.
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

// An icon for the group of the next level: more money, less time, or recommended.
class UpgradeGroupIcon : public Engine::Component {
public:
    Zadodir::UpgradesGroup UpgradesGroup{};

    virtual void Init(const UpgradeManager::Info& upgradeInfo);
    void Hide() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<UpgradeGroupIcon>& f);
};

// Shows how close a value is to that of the upgrade's last level.
class UpgradeValueBar final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Fill;  // as wide as the bar, and moved to the left by the missing part
    float Value = 0;                   // 0 to 1

    void Setup(const UpgradeManager::Info& upgradeInfo, UpgradesGroup group);
    void FillUpdate();

    static void Describe(Engine::Fields<UpgradeValueBar>& f);
};

// A price or a cooking time, with the present and the next value. For a time, the next value is on the left.
class UpgradeValueView final : public UpgradeGroupIcon {
public:
    // `ProgressRoot` is shown if the next level changes the value, else `FullProgressRoot`.
    Engine::Ref<Engine::Object> ProgressRoot, FullProgressRoot;
    Engine::Ref<Zadodir::UpgradeValueBar> UpgradeValueBar;
    std::vector<Engine::Ref<TextWrapper>> LeftValueTexts;
    Engine::Ref<TextWrapper> RightValueText;

    void Init(const UpgradeManager::Info& upgradeInfo) override;
    void Setup(const UpgradeManager::Info& upgradeInfo);
    void SetupValues(const std::string& leftValue, const std::string& rightValue, bool isFull);

    static void Describe(Engine::Fields<UpgradeValueView>& f);
};

// A point for each level that can be bought, or a sign if all were bought. For the rows of a list.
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

// A point for each level in the upgrade panel. The panel's `FullUpgradeIndicator` marks a fully upgraded
// item.
class UpgradePanelLevelIndicator final : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::Image>> Points;
    std::shared_ptr<const Engine::Sprite> DefaultSprite, UpgradeSprite, DeliverySprite;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePanelLevelIndicator>& f);
};

// The lock of an upgrade, which opens once with an animation.
class UpgradeLockView final : public GraphicsLockView {
public:
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<TextWrapper> Text;  // the level that unlocks the upgrade; may be absent
    // False: in the list. The puzzle and the list remember separately whether the opening was shown.
    bool InPuzzleChunk = false;

    void Init(const UpgradeManager::Info& upgradeInfo);
    void TryPlayOpeningAnimation();
    void SetActive(bool active);

    bool IsUpgradeOpened() const;
    bool IsShownAnimation() const;
    void SetShownAnimation();
    bool CanPlayAnimation() const { return IsUpgradeOpened() && !IsShownAnimation(); }

    static void Describe(Engine::Fields<UpgradeLockView>& f);

    void Destroyed() override;

private:
    void HideOpened() { SetActive(false); }

    UpgradeManager::Info _upgradeInfo;
    Engine::Sequence _sequence;
};

// A badge with the present places of a machine, if there are several.
class UpgradePortionsView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePortionsView>& f);
};

// Played once for each new level. A flash covers the change from the old picture to the new one.
class UpgradeStateChangeAnimation : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> AnimationWrapper;
    Engine::Ref<Engine::ParticleEffect> ParticleSystem;  // may be absent
    // False: in the panel. The puzzle and the panel remember separately whether the change was shown.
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
    Engine::Callback<> CompleteAction;  // called once, when the picture must change

    void RunActionAfter(float seconds);

private:
    void OnAnimationComplete() { _completeAnimationAction(); }

    Engine::Callback<> _completeAnimationAction;  // called when the animation ends
};

}  // namespace Zadodir
