// The parts that windows show an upgrade with: what its next level changes, how far it has come, and its lock. Each reads
// the scene's upgrades whenever it is set up, and shows nothing where there are none.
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

// Says that the next level brings more money, saves time or is recommended.
class UpgradeGroupIcon : public Engine::Component {
public:
    Zadodir::UpgradesGroup UpgradesGroup{};

    virtual void Init(const UpgradeManager::Info& upgradeInfo);
    void Hide() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<UpgradeGroupIcon>& f);
};

// How near a value is to its best one.
class UpgradeValueBar final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Fill;  // as wide as the bar, and pushed out to the left by what is missing
    float Value = 0;                   // 0 to 1

    void Setup(const UpgradeManager::Info& upgradeInfo, UpgradesGroup group);
    void FillUpdate();

    static void Describe(Engine::Fields<UpgradeValueBar>& f);
};

// A price or a cooking time, now and with the next level. Of a time the new value is the left one.
class UpgradeValueView final : public UpgradeGroupIcon {
public:
    Engine::Ref<Engine::Object> ProgressRoot, FullProgressRoot;  // two values, or one that can't get better
    Engine::Ref<Zadodir::UpgradeValueBar> UpgradeValueBar;
    std::vector<Engine::Ref<TextWrapper>> LeftValueTexts;
    Engine::Ref<TextWrapper> RightValueText;

    void Init(const UpgradeManager::Info& upgradeInfo) override;
    void Setup(const UpgradeManager::Info& upgradeInfo);
    void SetupValues(const std::string& leftValue, const std::string& rightValue, bool isFull);

    static void Describe(Engine::Fields<UpgradeValueView>& f);
};

// A point for each level that can be bought, or a sign that all were. For the rows of a list.
class UpgradeLevelIndicator final : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::Image>> Points;
    std::shared_ptr<const Engine::Sprite> DefaultSprite, SelectedDefaultSprite;  // to come; on its way
    std::shared_ptr<const Engine::Sprite> UpgradeSprite, UpgradeSelectedSprite;  // reached
    Engine::Ref<Engine::Image> MaxUpgradeIndicator;
    std::shared_ptr<const Engine::Sprite> MaxUpgradeDefaultSprite, MaxUpgradeSelectedSprite;

    void Setup(const UpgradeManager::Info& upgradeInfo);
    void SetupSelect(bool selected);  // the points follow with the next Setup
    void OnSelected();

    static void Describe(Engine::Fields<UpgradeLevelIndicator>& f);

private:
    bool _selected = false;
};

// The same for the panel, which says elsewhere that all were bought.
class UpgradePanelLevelIndicator final : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::Image>> Points;
    std::shared_ptr<const Engine::Sprite> DefaultSprite, UpgradeSprite, DeliverySprite;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePanelLevelIndicator>& f);
};

// Hangs on an upgrade that can't be had yet, and springs open once when it can.
class UpgradeLockView final : public GraphicsLockView {
public:
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<TextWrapper> Text;  // from when on; may be absent
    bool InPuzzleChunk = false;     // or in a list, which counts by itself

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

// A badge with the places that a machine has now, when there are several.
class UpgradePortionsView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;

    void Setup(const UpgradeManager::Info& upgradeInfo);

    static void Describe(Engine::Fields<UpgradePortionsView>& f);
};

// Plays once for each new level. Its light hides the moment in which the old picture gives way to the new one.
class UpgradeStateChangeAnimation : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> AnimationWrapper;
    Engine::Ref<Engine::ParticleEffect> ParticleSystem;  // may be absent
    bool UseInPuzzle = false;                            // or in the panel, which counts by itself
    UpgradeManager::Info UpgradeInfo;

    void Init(const UpgradeManager::Info& upgradeInfo);
    void Hide();
    virtual bool CanShowAnimation() const;
    bool IsChanging(const UpgradeManager::Info& upgradeInfo) const {  // the action is still to come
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
    Engine::Callback<> CompleteAction;  // once, in the midst of the animation

    void RunActionAfter(float seconds);

private:
    void OnAnimationComplete() { _completeAnimationAction(); }

    Engine::Callback<> _completeAnimationAction;  // at its end
};

}  // namespace Zadodir
