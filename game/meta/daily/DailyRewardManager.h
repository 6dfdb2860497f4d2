// The daily rewards in a room: checks for new days, grants the rewards and opens the window. After a reward
// of the month, the window opens again.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/daily/DailyRewardController.h"

namespace Zadodir {

class DailyRewardWindow;

class DailyRewardManager final : public SceneManager<DailyRewardManager> {
public:
    DailyRewardManager();

    bool IsEnable() const { return Controller().IsEnabled(); }
    bool CanClaimDailyReward() const { return Controller().CanClaimDailyReward(); }
    bool CanClaimMonthlyReward() const { return Controller().CanClaimMonthlyReward(); }
    int32_t MonthProgress() const { return Controller().MonthlyProgress(); }
    int32_t LostMonthlyProgress() const { return Controller().LostMonthlyProgress(); }
    int32_t MaxMonthlyProgress() const { return Controller().MaxMonthlyProgress(); }
    int32_t CrownLevel() const { return Controller().CrownLevel(); }
    int32_t ObtainedDailyRewardLevel() const { return Controller().ObtainedDailyRewardLevel(); }
    int32_t ClaimedDailyRewardLevel() const { return Controller().ClaimedDailyRewardLevel(); }
    int32_t TotalActiveDays() const { return Controller().TotalActiveDays(); }
    const RewardItemInfo* GetDailyReward(int32_t dayIndex) const {
        return Controller().GetDailyReward(dayIndex);
    }
    DailyRewardController::Infos GetMonthlyReward(int32_t index) const {
        return Controller().GetMonthlyReward(index);
    }
    int32_t DayOfMonthlyReward(int32_t index) const { return Controller().DayOfMonthlyReward(index); }
    int32_t GetObtainedMonthlyRewardLevel() const { return Controller().GetObtainedMonthlyRewardLevel(); }
    int32_t GetClaimedMonthlyRewardLevel() const { return Controller().GetClaimedMonthlyRewardLevel(); }

    bool ShowWindow();
    void ClaimDailyReward();
    bool ClaimMonthlyReward();
    void ShowMonthlyRewardWindow();  // closes the window for daily rewards first
    int32_t AdvanceCrownLevel();
    void ResetLostProgress() { Controller().ResetLostMonthlyLevel(); }

private:
    static DailyRewardController& Controller();
    void OnPauseChanged(bool paused);
    void ShowMonthlyReward(const Engine::Ref<DailyRewardWindow>& window);

    bool _canShowAfterReward = false;  // true if a reward of the month was shown since the last `ShowWindow`
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
