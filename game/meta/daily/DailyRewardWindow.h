// The week's cards and the month's bar. The cards of new days turn over as it opens, and what is on them flies to where it
// counts; then the month moves on. A tap anywhere makes all that faster.
#pragma once

#include "framework/events/EventBus.h"
#include "game/meta/daily/DailyRewardCard.h"
#include "game/meta/daily/MonthRewardView.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"

namespace Zadodir {

class DailyRewardWindow final : public BaseRewardWindow {
public:
    static constexpr float ShowProgressSpeedUpTimeScale = 2;
    static constexpr const char* DaysCounterLocId = "Windows.DailyRewardWindow.Activity";

    Tarvik::EventBus<Engine::Ref<DailyRewardWindow>> OnHideWindow;  // once, at the end of this opening
    Engine::Ref<DailyRewardAvatarView> AvatarView;
    Engine::Ref<Zadodir::MonthRewardView> MonthRewardView;
    Engine::Ref<FlyingRewardsHelper> RewardsHelper;
    std::vector<Engine::Ref<DailyRewardCard>> DailyRewardCards;  // the first day is first
    Engine::Ref<TextWrapper> DaysCounter;

    void Init() override;
    void DeInit() override;
    void Setup(bool afterReward);  // after Init
    void Hide() override;
    void OnShow() override {}
    void OnHidden() override;
    void ReceiveRewards() override;

    static void Describe(Engine::Fields<DailyRewardWindow>& f);

    void Enabled() override { SetPaused(false); }
    void Disabled() override { SetPaused(true); }
    void Step() override;
    void Destroyed() override;

private:
    void AllowClosing(bool allow);
    void OpenCards();
    void OnDailyRewardsAppeared();
    void TakeDailyRewards();
    void OnDailyRewardReceived();
    void OnMonthlyShowProgress() { AllowClosing(true); }
    void LeaveHud();
    void SpeedUp();
    void SetPaused(bool paused);  // while another window covers it

    std::vector<Engine::Ref<DailyRewardCard>> _activeCards;  // that open this time
    std::vector<Engine::Ref<BaseUI>> _hud;                   // where their rewards fly
    bool _isRewardReceived = false, _isMonthShown = false;
};

}  // namespace Zadodir
