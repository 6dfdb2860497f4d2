// Windows that hand out rewards. What is due is credited as they open; then the rewards come out one after the other,
// and when the player collects them they fly to where they count.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/hud/HudInFront.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BaseRewardItemView;
class BaseUI;
class ButtonWrapper;
class LocaleText;
class RewardItem;
class RewardItemViewsHolder;

class BaseRewardWindow : public BaseWindow {
public:
    float DelayBetweenFlyingRewards = 0.15f;  // in seconds
    float DelayBetweenShowRewards = 0.1f;
    SoundId ShowRewardsSound{"Rewards"}, StartRewardingSound{"Reward_music"};
    Engine::Sequence RewardsSequence;  // what moves just now

    Engine::Ref<RewardItemViewsHolder> RewardHolder() const;  // may be absent

    void Init() override;
    void DeInit() override;
    // They come out. With `fireEndEvent` it is announced when all have.
    virtual void ShowRewardsAnimation(bool fireEndEvent);
    // They fly. Without `replaceSequence` after what moves just now.
    virtual void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent);
    virtual void ReceiveRewards();
    virtual void OnShow() {}
    virtual void OnHidden() {}

    static void Describe(Engine::Fields<BaseRewardWindow>& f);

    void Destroyed() override;

protected:
    void PrepareRewards();              // they are in their places, and not to be seen yet
    void ArrangeRewards(bool arrange);  // the row places them, or lets them fly
    void HideWindow();
    void LeaveOnlyRewards();  // the rest fades at once, while they fly
    void PopIn(const Engine::Ref<ButtonWrapper>& button);
    // In front of the windows, until this one has gone.
    void RaiseHud(const Engine::Object& target) { _hudInFront.Raise(target, Owner()); }
    void LowerHud() { _hudInFront.Lower(); }

private:
    Engine::Sequence ShowView(BaseRewardItemView& view);
    void ShowTargets();
    void LeaveTargets(bool isOpen);
    void EndFlights(bool fireEndEvent);

    mutable Engine::Ref<RewardItemViewsHolder> _holder;
    std::vector<Engine::Ref<BaseUI>> _targets;  // that are shown for the rewards on their way
    Engine::Sequence _leaveSequence;            // until they aren't needed any more
    HudInFront _hudInFront;
};

// A list of rewards and a button to collect them.
class CommonRewardWindow : public BaseRewardWindow {
public:
    static constexpr std::string_view UsualTitleId = "Windows.BaseRewardWindow.Title";

    Engine::Ref<LocaleText> Title;
    Engine::Ref<ButtonWrapper> CollectRewardButton;

    void InitReward(const std::vector<std::shared_ptr<RewardItem>>& rewards);  // shows these instead
    void SetupHideAction(Engine::Callback<> action);  // runs when this opening has ended

    void Init() override;
    void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) override;
    void OnShow() override;

    static void Describe(Engine::Fields<CommonRewardWindow>& f);

private:
    void AllowCollecting();
    void Collect() { PlayRewardsAnimation(true, true); }
};

}  // namespace Zadodir
