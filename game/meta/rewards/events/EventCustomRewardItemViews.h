// Views that show the progress of the strike event and the subscribers event after a won level.
#pragma once

#include "game/meta/rewards/events/EventProgressRewardView.h"

namespace Zadodir {

class SubscribersEventAssetsHolder;
class SubscribersEventUI;

// Shows the levels won in a row.
class StrikeEventCustomRewardItemView final : public EventStepsRewardView {
public:
    static constexpr int32_t Steps = 5;

    bool IsEventActive() const override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;
};

// Shows the wins towards the next step of the event.
class SubscribersEventCustomRewardItemView final : public EventStepsRewardView {
public:
    Engine::Ref<Engine::Image> SubscriberImage;
    std::shared_ptr<const SubscribersEventAssetsHolder> AssetsHolder;

    bool IsEventActive() const override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;

    static void Describe(Engine::Fields<SubscribersEventCustomRewardItemView>& f);

private:
    bool TakeNewReward();
    void FlyReward(const Engine::Sequence& flight, const Engine::Ref<SubscribersEventUI>& hud,
                   bool autoHideTarget);

    std::optional<Engine::Vec3> _rewardLocalPos;
};

}  // namespace Zadodir
