// Base of HUD elements to which rewards of one kind fly.
#pragma once

#include "game/core/basics/RewardItemType.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

struct RewardItemInfo;
class UiRewardCollectEffect;

class FlyingRewardTarget : public BaseUI {
public:
    Engine::Ref<Engine::Object> RewardTarget;  // where the rewards land; by default the element's own object
    SoundId RewardCollectSound{"Flying_Reward"};

    virtual RewardItemType Type() const = 0;
    virtual Engine::Vec3 RewardTargetPosition() const;  // where rewards land when the element is fully shown
    virtual bool IsOfType(const RewardItemInfo& info) const;
    virtual void OnFlyingItemAcquired() {}
    void SetInteractable(bool enable) override;  // no tap opens anything while rewards fly here

    Engine::Ref<UiRewardCollectEffect> RewardCollectEffect() const;
    void PlayRewardCollectEffect();

    static void Describe(Engine::Fields<FlyingRewardTarget>& f);

    void Created() override;

private:
    mutable Engine::Ref<UiRewardCollectEffect> _rewardCollectEffect;
};

// A counter that can show the amount before a reward until the reward has arrived.
class IRewardCounterUi {
public:
    virtual void SetupCounterAnimation(int changeAmount) = 0;
    virtual void StartAnimation() = 0;
    virtual void EndCounterAnimation() { SetupCounterAnimation(0); }  // shows the present amount

protected:
    ~IRewardCounterUi() = default;
};

}  // namespace Zadodir
