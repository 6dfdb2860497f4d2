// The rewards for coming back. Every day on which somebody plays opens one of the week's seven cards and moves the month
// on; a missed day empties the month.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/time/KeptAside.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct DailyRewardInfo;
class RewardItem;

// What was drawn from a pool, as players' files write it: with its weight, and with the name of its record.
struct DrawnRewardInfo : WeightedRewardItemInfo {
    std::string RecordName = "Zadodir.Core.Config.WeightedRewardItemInfo";

    DrawnRewardInfo() = default;
    DrawnRewardInfo(const WeightedRewardItemInfo& drawn) : WeightedRewardItemInfo(drawn) {}
    static void Describe(Engine::Fields<DrawnRewardInfo>& f);
};

// What lies at one point of the month.
struct WeeklyRewardInfo {
    std::vector<DrawnRewardInfo> RewardItems;

    static void Describe(Engine::Fields<WeeklyRewardInfo>& f);
};

// The month's row as it was before the clock showed that a day was missed, or a date long ago.
struct DailyMonth {
    static constexpr size_t MostAsides = 3;

    Engine::DateTime LastActivityTime;
    int32_t ActiveDays = 0, LostLevel = 0, ClaimedReward = -1, CrownLevel = -1;
    int32_t DaysAhead = 0;  // that were counted by other dates since, and may be still to come
    std::vector<WeeklyRewardInfo> Rewards;

    bool RunsAt(Engine::DateTime now) const;  // no day is missing
    // Its own days, less those since then: a wrong date has few, or those of this month at an earlier time.
    auto Worth() const { return std::pair(ActiveDays - 2 * DaysAhead, LastActivityTime); }
    static void Describe(Engine::Fields<DailyMonth>& f);
};

class DailyRewardControllerState final : public BaseState {
public:
    Engine::DateTime LastActivityTime;  // by the player's own calendar
    int32_t WeekStreakLevel = -1;       // the last card that can be claimed
    int32_t CrownLevel = -1;
    int32_t MonthActiveDays = 0;
    int32_t TotalActiveDays = 0;
    int32_t LostMonthlyLevel = 0;  // the days of a month that was emptied, until the player has seen it
    int32_t ClaimedDailyReward = -1;
    int32_t ClaimedMonthReward = -1;
    // Drawn once for each week and month, so that they stay what was shown.
    std::vector<DrawnRewardInfo> GeneratedDailyRewards;
    std::vector<WeeklyRewardInfo> GeneratedWeeklyRewards;
    std::vector<DailyMonth> MonthAsides;  // what is counted now counts there, too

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

    const RewardItemInfo* GetDailyReward(int32_t dayIndex) const;  // or none
    Infos GetMonthlyReward(int32_t rewardLevel) const;
    int32_t GetObtainedMonthlyRewardLevel() const;
    int32_t GetClaimedMonthlyRewardLevel() const { return State->ClaimedMonthReward; }

    // ---- Days
    void UpdateActivity();  // today counts, once
    static ActivityCheckResult CheckActivity(Engine::DateTime currentTime, Engine::DateTime lastActivityTime);
    void AdvanceProgress();
    void ResetProgress(bool week, bool month, bool total);
    void ResetLostMonthlyLevel() { State->LostMonthlyLevel = 0; }

    // ---- Rewards. Without one the level is -1.
    Items ClaimDailyReward(int32_t& level);    // of all days that were not claimed; credited
    Infos ClaimMonthlyReward(int32_t& level);  // due, until a window shows them
    void GenerateWeekRewards();
    void GenerateMonthRewards();

    void PostLoad() override;

private:
    static constexpr int32_t DaysInWeek = 7, PointsInMonth = 4, BestCrown = 3;

    bool NoteActivity(Engine::DateTime now);  // false: the clock has gone back
    DailyMonth Month() const;
    void SetMonth(const DailyMonth& month);
    void FollowClock(Engine::DateTime now);
    bool HasLook(const RewardItemInfo& reward) const;
};

}  // namespace Zadodir
