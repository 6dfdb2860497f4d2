// Views of their own for some rewards. Each wraps the usual view and adds to it.
#pragma once

#include <deque>

#include "game/meta/rewards/views/RewardItemView.h"

namespace Zadodir {

// For which rewards it stands: of a type, and of one name unless that is empty.
struct CustomRewardItemInfo {
    RewardItemType Type = RewardItemType::Unknown;
    std::string Name;

    static void Describe(Engine::Fields<CustomRewardItemInfo>& f);
};

class CustomRewardItemView : public BaseRewardItemView {
public:
    CustomRewardItemInfo CustomViewInfo;
    Engine::Ref<FlyingRewardBehaviour> FlySettings;
    bool OverrideSettings = false;  // it flies by its own settings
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
    // What grows as the reward comes out, instead of its picture.
    void ShowBy(Engine::Ref<Engine::Object> part);
    void LetFly();  // when the parts round the picture have gone: full-sized, and behind the usual rewards

private:
    bool Fits(RewardItemType type, const std::string& name) const;
};

// Shows how far an event has come, beside the rewards.
class EventRewardItemView : public CustomRewardItemView {
public:
    virtual bool IsEventActive() const = 0;  // it takes part this time
};

// All the views that were made for one custom template.
class CustomRewardViewsContainer {
public:
    CustomRewardViewsContainer(Engine::Ref<Engine::Object> owner, Engine::Ref<RewardItemView> viewPrefab,
                               Engine::Ref<CustomRewardItemView> customViewPrefab)
        : _owner(owner), _viewPrefab(viewPrefab), _customViewPrefab(customViewPrefab) {}

    Engine::Ref<CustomRewardItemView> GetAvailableItem();
    void ResetActiveItems();  // all are free again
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
