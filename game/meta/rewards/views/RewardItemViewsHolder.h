// Shows a list of rewards, each in a view. Views are kept and used again.
//
//     Rewards  size=1100,320  + Lines spacing=30 + RewardItemViewsHolder ItemView=RewardItem
#pragma once

#include <functional>

#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class RewardItemViewsHolder : public Engine::Component {
public:
    using Items = std::vector<std::shared_ptr<RewardItem>>;
    using View = Engine::Ref<BaseRewardItemView>;

    // The template of the views, and of the `BaseRewardView` in custom views.
    Engine::Ref<RewardItemView> ItemView;
    std::vector<Engine::Ref<CustomRewardItemView>> CustomRewardPrefabs;
    std::vector<Engine::Ref<EventRewardItemView>> EventRewardPrefabs;

    const std::vector<View>& ActiveItems() const { return _activeItems; }

    virtual void Init(const Items& rewardItems);
    void Init() { ResetHolderItems(); }
    void Init(const std::shared_ptr<RewardItem>& rewardItem) { Init(Items{rewardItem}); }
    View AddReward(const std::shared_ptr<RewardItem>& item);
    void AddOrUpdateReward(const std::shared_ptr<RewardItem>& item);
    void AddOrUpdateReward(const RewardItemInfo& info);
    View GetCurrentRewardView(RewardItemType type, const std::string& rewardName) const;
    void SortActiveItems(
        const std::function<bool(const BaseRewardItemView&, const BaseRewardItemView&)>& isBefore);
    virtual void ResetHolderItems();

    static void Describe(Engine::Fields<RewardItemViewsHolder>& f);

    void Created() override;

private:
    void PrepareCustomViews();
    void ShowEvents();
    void FitIntoRoom();

    std::vector<View> _activeItems;  // the views of events are at the end
    size_t _activeEventsAmount = 0;
    std::vector<Engine::Ref<RewardItemView>> _defaultViews;
    size_t _activeDefaultViewsAmount = 0;
    std::vector<CustomRewardViewsContainer> _customViews;
    std::vector<Engine::Ref<EventRewardItemView>> _eventViews;
    bool _isPrepared = false;
    std::optional<Engine::Vec3> _usualScale;
};

}  // namespace Zadodir
