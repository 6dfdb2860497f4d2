// Pictures of boosters: plain, as one of their parts, or alive.
#pragma once

#include <optional>

#include "engine/tween/Tween.h"
#include "game/kitchen/boosters/BoosterAssetsHolder.h"

namespace Zadodir {

class UiSkeletonWrapper;

class BoosterView : public BaseAssetView<BoosterAssetsHolder, BoosterAsset, BoosterType> {
public:
    virtual void SetupDefaultView(BoosterType type) { SetupSpriteByType(type); }
    virtual void SetupInactiveView(BoosterType type);
    virtual void OnSelectView(BoosterType) {}

protected:
    // The picture shows exactly while the skeleton, which lies on an object of its own, doesn't.
    void ShowAnimation(Engine::Ref<UiSkeletonWrapper> skeleton, bool show);
    void SetupSkeleton(Engine::Ref<UiSkeletonWrapper> skeleton, BoosterType type);
};

class BoosterPieceView final : public BaseAssetView<BoosterAssetsHolder, BoosterAsset, BoosterType> {
public:
    void SetupView(BoosterType type);
};

// While the booster works in the level, its movement lasts as long as the booster.
class BoosterInLevelView final : public BoosterView {
public:
    std::string ClickAnimation = "click";
    Engine::Ref<UiSkeletonWrapper> SkeletalGraphic;

    void SetupDefaultView(BoosterType type) override;
    void SetupInactiveView(BoosterType type) override;
    void OnSelectView(BoosterType type) override;
    void Hold(bool hold);  // stands still, whether the game runs or not

    static void Describe(Engine::Fields<BoosterInLevelView>& f);

private:
    void SetAnimationActive(bool active);
    void OnClickEnd() { _isClickRunning = false; }
    void UpdatePause();

    bool _isClickRunning = false;
    bool _isHeld = false;
};

// In windows: it moves now and then to be noticed, and jumps when it is chosen.
class BoosterAnimationView final : public BoosterView {
public:
    static constexpr const char* ClickAnimation = "click";
    static constexpr const char* IdleAnimation = "idle";
    static constexpr float FlareInterval = 4;  // seconds

    Engine::Ref<UiSkeletonWrapper> SkeletalGraphic;

    void SetupDefaultView(BoosterType type) override;
    void SetupInactiveView(BoosterType type) override;
    void OnSelectView(BoosterType type) override;
    float AnimationSeconds() const;  // of the present movement

    static void Describe(Engine::Fields<BoosterAnimationView>& f);
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    enum class BoosterAnimationState { DefaultView, InactiveView, SelectedView, None };

    bool Change(BoosterAnimationState state, BoosterType type);  // false when it is seen so already
    void RestartFlare();
    void PauseFlare();
    void ResumeFlare();
    void Flare();

    BoosterAnimationState _state = BoosterAnimationState::None;
    BoosterType _type = BoosterType::None;
    Engine::Sequence _flare;
    bool _isFlarePaused = false;
};

}  // namespace Zadodir
