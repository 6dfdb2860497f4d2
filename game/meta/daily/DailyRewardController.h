// The rewards for playing every day. A day with a visit opens one of the week's seven cards and advances the
// month's progress; a missed day resets the month.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct DailyRewardInfo;
class RewardItem;

// A reward that was drawn from a pool, as saved games hold it.
struct DrawnRewardInfo : WeightedRewardItemInfo {
    std::string RecordName = "Zadodir.Core.Config.WeightedRewardItemInfo";

    DrawnRewardInfo() = default;
    DrawnRewardInfo(const WeightedRewardItemInfo& drawn) : WeightedRewardItemInfo(drawn) {}
    static void Describe(Engine::Fields<DrawnRewardInfo>& f);
};

// The rewards at one point of the month.
struct WeeklyRewardInfo {
    std::vector<DrawnRewardInfo> RewardItems;

    static void Describe(Engine::Fields<WeeklyRewardInfo>& f);
};

class DailyRewardControllerState final : public BaseState {
public:
    Engine::DateTime LastActivityTime;  // in the player's time zone
    int32_t WeekStreakLevel = -1;       // the index of the latest card that the player has earned
    int32_t CrownLevel = -1;
    int32_t MonthActiveDays = 0;
    int32_t TotalActiveDays = 0;
    // The active days of a month that was reset. Becomes 0 when the window for daily rewards opens.
    int32_t LostMonthlyLevel = 0;
    int32_t ClaimedDailyReward = -1;
    int32_t ClaimedMonthReward = -1;
    // Chosen at random once for each week and month, so that the shown rewards don't change.
    std::vector<DrawnRewardInfo> GeneratedDailyRewards;
    std::vector<WeeklyRewardInfo> GeneratedWeeklyRewards;

    static void Describe(Engine::Fields<DailyRewardControllerState>& f);
};

class DailyRewardController final : public StateControllerOf<DailyRewardControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Infos = std::vector<RewardItemInfo>;
    using Items = std::vector<std::shared_ptr<RewardItem>>;
    enum class ActivityCheckResult : int32_t { NotChanged = 0, DayAdvance = 1, DaySkipped = 2 };

    const DailyRewardInfo& Config() const;
    bool IsEnabled() const;
    bool CanClaimDailyReward() const { return State->ClaimedDailyReward < State->WeekStreakLevel; }
    bool CanClaimMonthlyReward() const { return State->ClaimedMonthReward < GetObtainedMonthlyRewardLevel(); }
    int32_t WeeklyProgress() const { return State->WeekStreakLevel; }
    int32_t ObtainedDailyRewardLevel() const { return State->WeekStreakLevel; }
    int32_t ClaimedDailyRewardLevel() const { return State->ClaimedDailyReward; }
    int32_t MonthlyProgress() const { return State->MonthActiveDays; }
    int32_t LostMonthlyProgress() const { return State->LostMonthlyLevel; }
    int32_t MaxMonthlyProgress() const { return MaxMonthlyRewardDays(); }
    int32_t MaxMonthlyRewardDays() const;
    int32_t DayOfMonthlyReward(int32_t rewardLevel) const;
    int32_t TotalActiveDays() const { return State->TotalActiveDays; }
    int32_t CrownLevel() const { return State->CrownLevel; }
    void SetCrownLevel(int32_t level);

    const RewardItemInfo* GetDailyReward(int32_t dayIndex) const;
    Infos GetMonthlyReward(int32_t rewardLevel) const;
    int32_t GetObtainedMonthlyRewardLevel() const;
    int32_t GetClaimedMonthlyRewardLevel() const { return State->ClaimedMonthReward; }

    // ---- Days
    void UpdateActivity();  // counts today once, and resets the month if a day was missed
    static ActivityCheckResult CheckActivity(Engine::DateTime currentTime, Engine::DateTime lastActivityTime);
    void AdvanceProgress();
    void ResetProgress(bool week, bool month, bool total);
    void ResetLostMonthlyLevel() { State->LostMonthlyLevel = 0; }

    // ---- Rewards. `level` becomes -1 if there is nothing to claim.
    Items ClaimDailyReward(int32_t& level);    // the rewards of all unclaimed days, credited immediately
    Infos ClaimMonthlyReward(int32_t& level);  // the rewards are credited when a window shows them
    void GenerateWeekRewards();
    void GenerateMonthRewards();

    void PostLoad() override;

private:
    static constexpr int32_t DaysInWeek = 7, PointsInMonth = 4, BestCrown = 3;

    bool HasLook(const RewardItemInfo& reward) const;
};

}  // namespace Zadodir
