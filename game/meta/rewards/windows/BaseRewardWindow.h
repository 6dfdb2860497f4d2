// Base of the windows in which rewards appear, and fly to their counters when the player collects them.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/hud/HudInFront.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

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
    Engine::OwnedSequence RewardsSequence;

    Engine::Ref<RewardItemViewsHolder> RewardHolder() const;

    void Init() override;
    void DeInit() override;
    // Lets the rewards appear. `fireEndEvent` fires a `RewardWindow_ShowItemsAnimCompleted` at the end.
    virtual void ShowRewardsAnimation(bool fireEndEvent);
    // Lets the rewards fly to their counters.
    virtual void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent);
    virtual void ReceiveRewards();
    virtual void OnShow() {}
    virtual void OnHidden() {}

    static void Describe(Engine::Fields<BaseRewardWindow>& f);

    void Destroyed() override;

protected:
    void PrepareRewards();              // places the rewards, still invisible
    void ArrangeRewards(bool arrange);  // true: the layout places the rewards; false: they can fly
    void HideWindow();
    void LeaveOnlyRewards();  // fades out everything but the rewards
    void PopIn(const Engine::Ref<ButtonWrapper>& button);
    // Draws the HUD in front of this window until `LowerHud` is called or the window closes.
    void RaiseHud(const Engine::Object& target) { _hudInFront.Raise(target, Owner()); }
    void LowerHud() { _hudInFront.Lower(); }

private:
    Engine::Sequence ShowView(BaseRewardItemView& view);
    void ShowTargets();
    void LeaveTargets(bool isOpen);
    void EndFlights(bool fireEndEvent);

    mutable Engine::Ref<RewardItemViewsHolder> _holder;
    std::vector<Engine::Ref<BaseUI>> _targets;  // HUD elements that are shown while rewards fly to them
    Engine::OwnedSequence _leaveSequence;       // hides `_targets` after a short wait
    HudInFront _hudInFront;
};

// A window with a list of rewards and a button to collect them.
class CommonRewardWindow : public BaseRewardWindow, public GoesBack {
public:
    static constexpr std::string_view UsualTitleId = "Windows.BaseRewardWindow.Title";

    Engine::Ref<LocaleText> Title;
    Engine::Ref<ButtonWrapper> CollectRewardButton;

    // Replaces the rewards that `Init` has put into the window.
    void InitReward(const std::vector<std::shared_ptr<RewardItem>>& rewards);
    void SetupHideAction(Engine::Callback<> action);

    void GoBack() override;
    void Init() override;
    void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) override;
    void OnShow() override;

    static void Describe(Engine::Fields<CommonRewardWindow>& f);

private:
    void AllowCollecting();
    void Collect() { PlayRewardsAnimation(true, true); }
};

}  // namespace Zadodir
