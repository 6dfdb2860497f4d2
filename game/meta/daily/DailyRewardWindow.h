// The window with the week's cards and the month's progress. New cards turn over when it opens, and their
// rewards fly to their counters; then the month's progress is animated. A touch speeds the animations up.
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

    Tarvik::EventBus<Engine::Ref<DailyRewardWindow>> OnHideWindow;
    Engine::Ref<DailyRewardAvatarView> AvatarView;
    Engine::Ref<Zadodir::MonthRewardView> MonthRewardView;
    Engine::Ref<FlyingRewardsHelper> RewardsHelper;
    std::vector<Engine::Ref<DailyRewardCard>> DailyRewardCards;  // in the order of the days
    Engine::Ref<TextWrapper> DaysCounter;

    void Init() override;
    void DeInit() override;
    void Setup(bool afterReward);  // must be called after `Init`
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
    void SetPaused(bool paused);

    // The cards that turn over after the window has opened.
    std::vector<Engine::Ref<DailyRewardCard>> _activeCards;
    std::vector<Engine::Ref<BaseUI>> _hud;  // the counters in the HUD to which the rewards fly
    bool _isRewardReceived = false, _isMonthShown = false;
};

}  // namespace Zadodir
