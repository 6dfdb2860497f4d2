// The window that sells energy for gems or an advert. The energy flies to its counter, and the window closes.
#pragma once

#include "engine/core/Curve.h"
#include "engine/time/Task.h"
#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/energy/EnergyInfo.h"
#include "game/publisher/AdAllowance.h"
#include "game/ui/hud/HudInFront.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

// Forward declarations are enough here, because the header uses these types through `Ref` or as
// reference parameters. A source file that calls their members has to include the full headers.
class ButtonWrapper;
class FlyingRewardBehaviour;
class FlyingRewardTarget;
class TextWrapper;
struct EnergyChanged;
struct Window_Show;

// One offer in the window, with a button for gems and one for adverts. The window holds a list of
// these views, and the package, callback and animation are stored per view, so two offers don't
// share that state.
class EnergyPackageView final : public GameComponent {
public:
    std::string Name;
    Engine::Ref<ButtonWrapper> BuyEnergyByHard, BuyEnergyByAds;
    Engine::Ref<TextWrapper> ButtonHardText, AmountText, AdCountText;
    Engine::Ref<FlyingRewardBehaviour> RewardBehaviour;
    Engine::Curve RewardAppearScaleEase = Engine::Curve::Line();
    Engine::Ref<Engine::Object> CounterIcon;
    int32_t AdCount = 6;  // the most adverts that are available at a time

    void Init(const std::function<void()>& onPackageBought);
    void UpdateView();
    void RefreshTime();
    void ForceCompleteFlyingAnimation();
    void SetFree(bool free);

    static void Describe(Engine::Fields<EnergyPackageView>& f);

private:
    const EnergyPackageInfo* Package() const;
    // Built anew on each call from the present `AdCount`, so a changed count takes effect at the
    // next call.
    AdAllowance Adverts() const { return {AdKind::Energy, AdCount, AdPlacementType::Energy}; }
    void ShowAd();
    bool TryBuyPackage(bool byAds);
    Engine::Sequence GetRewardSequence(Engine::Ref<FlyingRewardTarget> target);
    void PutBack();

    std::optional<EnergyPackageInfo> _present;
    std::function<void()> _onPackageBought;
    // Empty until a position is recorded, which keeps "not recorded yet" apart from a real
    // position at the origin.
    std::optional<Engine::Vec3> _rewardInitPosition;
    Engine::OwnedSequence _seq;
};

class EnergyWindow final : public BaseManagedWindow {
public:
    static constexpr float DelayAfterPurchase = 2.5f;

    std::vector<Engine::Ref<EnergyPackageView>> EnergyPackageViews;

    void UpdateUiState(bool isShown) override;
    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<EnergyWindow>& f);

private:
    void OnEnergyChanged(const EnergyChanged& e);
    void OnWindow(const Window_Show& e);
    void SetControls(bool enable);
    Engine::Task HideLater();

    Engine::TaskHandle _hiding;
    HudInFront _hudInFront;
};

}  // namespace Zadodir
