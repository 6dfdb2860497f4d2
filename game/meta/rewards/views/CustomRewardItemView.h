// Special views for some types of rewards. Each contains a `RewardItemView`.
#pragma once

#include <deque>

#include "game/meta/rewards/views/RewardItemView.h"

namespace Zadodir {

// The rewards for which a view is used: all of `Type`, or only the one called `Name` if that is set.
struct CustomRewardItemInfo {
    RewardItemType Type = RewardItemType::Unknown;
    std::string Name;

    static void Describe(Engine::Fields<CustomRewardItemInfo>& f);
};

class CustomRewardItemView : public BaseRewardItemView {
public:
    CustomRewardItemInfo CustomViewInfo;
    Engine::Ref<FlyingRewardBehaviour> FlySettings;
    bool OverrideSettings = false;  // true: `FlySettings` replace those of `BaseRewardView`
    Engine::Ref<RewardItemView> BaseRewardView;

    bool IsOfType(const Zadodir::RewardItemInfo& info) const { return Fits(info.Type, info.Name); }
    bool IsOfType(const CustomRewardItemView& other) const {
        return Fits(other.CustomViewInfo.Type, other.CustomViewInfo.Name);
    }
    virtual void SetupPrefab(Engine::Ref<RewardItemView> rewardPrefab);

    Engine::Ref<RewardCountView> ActiveCountView() const override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    void ShowGlow() override;
    void HideGlow() override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;
    Engine::Ref<Zadodir::ShowRewardAnimation> GetShowRewardAnimation() const override;
    Engine::Ref<Zadodir::RewardEffect> GetRewardEffect() const override;

    static void Describe(Engine::Fields<CustomRewardItemView>& f);

protected:
    // Lets `part` grow when the reward appears, instead of the reward's picture.
    void ShowBy(Engine::Ref<Engine::Object> part);
    // Gives `BaseRewardView` the scale and the drawing order for a flight.
    void LetFly();

private:
    bool Fits(RewardItemType type, const std::string& name) const;
};

// Shows an event's progress beside the rewards.
class EventRewardItemView : public CustomRewardItemView {
public:
    virtual bool IsEventActive() const = 0;  // the view is shown if this is true
};

// The views that were created from one custom template.
class CustomRewardViewsContainer {
public:
    CustomRewardViewsContainer(Engine::Ref<Engine::Object> owner, Engine::Ref<RewardItemView> viewPrefab,
                               Engine::Ref<CustomRewardItemView> customViewPrefab)
        : _owner(owner), _viewPrefab(viewPrefab), _customViewPrefab(customViewPrefab) {}

    Engine::Ref<CustomRewardItemView> GetAvailableItem();
    void ResetActiveItems();
    bool IsOfType(const RewardItemInfo& info) const { return _customViewPrefab->IsOfType(info); }
    bool IsOfType(const CustomRewardItemView& view) const { return _customViewPrefab->IsOfType(view); }

private:
    Engine::Ref<Engine::Object> _owner;
    Engine::Ref<RewardItemView> _viewPrefab;
    Engine::Ref<CustomRewardItemView> _customViewPrefab;
    std::vector<Engine::Ref<CustomRewardItemView>> _items;
    std::deque<Engine::Ref<CustomRewardItemView>> _availableItems;
};

}  // namespace Zadodir
