// Shows the amount of one currency. A tap opens the shop.
#pragma once

#include "engine/core/Curve.h"
#include "game/core/basics/CoreTypes.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class AnimatedCounter;
class ButtonWrapper;
struct CurrencyChanged;

class CurrencyUI final : public FlyingRewardTarget, public IRewardCounterUi {
public:
    // Has the same name as its enum and hides it inside the class, hence the `Zadodir::` in front
    // of the type.
    Zadodir::CurrencyType CurrencyType = Zadodir::CurrencyType::Unknown;
    Engine::Ref<Engine::Object> PlusIcon;  // shown while the counter can be tapped
    Engine::Curve TargetScaleEase = Engine::Curve::Flat();
    float TargetAnimDuration = 0.05f;

    RewardItemType Type() const override { return RewardItemType::Currency; }
    bool IsOfType(const RewardItemInfo& info) const override;
    // The wallet's amount, not the one on display; 0 while there is no CurrencyManager.
    int CurrentValue() const;
    // Null if the object has no AnimatedCounter, so callers check it.
    Engine::Ref<AnimatedCounter> CountText() const;

    void Init() override;
    void SetInteractable(bool enable) override;
    void OnFlyingItemAcquired() override;
    // Expects `changeAmount` to be in the wallet already, and subtracts it for the start value.
    void SetupCounterAnimation(int changeAmount) override;
    void StartAnimation() override;

    static void Describe(Engine::Fields<CurrencyUI>& f);

private:
    void OnClick();
    void OnCurrencyChanged(const CurrencyChanged& e);

    Engine::Ref<ButtonWrapper> _button;
    mutable Engine::Ref<AnimatedCounter> _countText;
    // Holds either the pulse or the growing of the reward target; a new one replaces the other.
    Engine::OwnedSequence _sequence;
};

}  // namespace Zadodir
