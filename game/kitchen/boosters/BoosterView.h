// Pictures of boosters: a still one, one of a part, and animated ones.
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
    // Shows either the skeleton, which is on an object of its own, or the still picture.
    void ShowAnimation(Engine::Ref<UiSkeletonWrapper> skeleton, bool show);
    void SetupSkeleton(Engine::Ref<UiSkeletonWrapper> skeleton, BoosterType type);
};

class BoosterPieceView final : public BaseAssetView<BoosterAssetsHolder, BoosterAsset, BoosterType> {
public:
    void SetupView(BoosterType type);
};

// Shows a booster in the level. While the booster is active, ClickAnimation is played, stretched to the
// booster's time.
class BoosterInLevelView final : public BoosterView {
public:
    std::string ClickAnimation = "click";
    Engine::Ref<UiSkeletonWrapper> SkeletalGraphic;

    void SetupDefaultView(BoosterType type) override;
    void SetupInactiveView(BoosterType type) override;
    void OnSelectView(BoosterType type) override;
    void Hold(bool hold);  // true: pauses the animation, even if the game isn't paused

    static void Describe(Engine::Fields<BoosterInLevelView>& f);

private:
    void SetAnimationActive(bool active);
    void OnClickEnd() { _isClickRunning = false; }
    void UpdatePause();

    bool _isClickRunning = false;
    bool _isHeld = false;
};

// Shows a booster in windows: plays IdleAnimation now and then to attract attention, and ClickAnimation when
// the booster is selected.
class BoosterAnimationView final : public BoosterView {
public:
    static constexpr const char* ClickAnimation = "click";
    static constexpr const char* IdleAnimation = "idle";
    static constexpr float FlareInterval = 4;  // in seconds

    Engine::Ref<UiSkeletonWrapper> SkeletalGraphic;

    void SetupDefaultView(BoosterType type) override;
    void SetupInactiveView(BoosterType type) override;
    void OnSelectView(BoosterType type) override;
    float AnimationSeconds() const;

    static void Describe(Engine::Fields<BoosterAnimationView>& f);
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    enum class BoosterAnimationState { DefaultView, InactiveView, SelectedView, None };

    bool Change(BoosterAnimationState state, BoosterType type);  // false if nothing changes
    void RestartFlare();
    void PauseFlare();
    void ResumeFlare();
    void Flare();

    BoosterAnimationState _state = BoosterAnimationState::None;
    BoosterType _type = BoosterType::None;
    Engine::OwnedSequence _flare;
    bool _isFlarePaused = false;
};

}  // namespace Zadodir
