#include "game/meta/daily/DailyRewardController.h"

#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/vanity/VanityItemsController.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Log;
using ActivityCheckResult = DailyRewardController::ActivityCheckResult;

void DrawnRewardInfo::Describe(Engine::Fields<DrawnRewardInfo>& f) {
    // `$type` comes first, as in other saved records of derived classes.
    f.Value("$type", &DrawnRewardInfo::RecordName);
    f.Value("Name", &DrawnRewardInfo::Name);
    f.Value("Type", &DrawnRewardInfo::Type);
    f.Value("Value", &DrawnRewardInfo::Value);
    f.Value("DifficultyGrade", &DrawnRewardInfo::DifficultyGrade);
    f.Value("Purchased", &DrawnRewardInfo::Purchased);
    f.Value("Weight", &DrawnRewardInfo::Weight);
}
void WeeklyRewardInfo::Describe(Engine::Fields<WeeklyRewardInfo>& f) {
    f.Value("RewardItems", &WeeklyRewardInfo::RewardItems);
}

void DailyRewardControllerState::Describe(Engine::Fields<DailyRewardControllerState>& f) {
    using State = DailyRewardControllerState;
    f.Base<BaseState>();
    f.Value("LastActivityTime", &State::LastActivityTime);
    f.Value("WeekStreakLevel", &State::WeekStreakLevel);
    f.Value("CrownLevel", &State::CrownLevel);
    f.Value("MonthActiveDays", &State::MonthActiveDays);
    f.Value("TotalActiveDays", &State::TotalActiveDays);
    f.Value("LostMonthlyLevel", &State::LostMonthlyLevel);
    f.Value("ClaimedDailyReward", &State::ClaimedDailyReward);
    f.Value("ClaimedMonthReward", &State::ClaimedMonthReward);
    f.Value("GeneratedDailyRewards", &State::GeneratedDailyRewards);
    f.Value("GeneratedWeeklyRewards", &State::GeneratedWeeklyRewards);
}

void DailyRewardController::PostLoad() {
    StateControllerOf::PostLoad();
    if (State->GeneratedWeeklyRewards.empty()) GenerateMonthRewards();
    if (State->GeneratedDailyRewards.empty()) GenerateWeekRewards();
    // A damaged save can hold values that are out of range.
    State->WeekStreakLevel = std::clamp(State->WeekStreakLevel, -1, DaysInWeek - 1);
    State->ClaimedDailyReward = std::clamp(State->ClaimedDailyReward, -1, State->WeekStreakLevel);
    // The game may have been killed after a reward was claimed, before its crown was set.
    State->CrownLevel = std::min(std::max(State->CrownLevel, State->ClaimedMonthReward), BestCrown);
    UpdateActivity();
    Owner().Get<TimeController>().OnBecomeAvailable.Subscribe(this, &DailyRewardController::UpdateActivity);
}

const DailyRewardInfo& DailyRewardController::Config() const {
    return Owner().Get<DefsController>().DailyRewardInfo();
}
bool DailyRewardController::IsEnabled() const {
    return Owner().Get<ProgressController>().IsLinearLevelCompleted(Config().OpenAfterLevel);
}

int32_t DailyRewardController::MaxMonthlyRewardDays() const {
    int32_t most = 0;
    for (const MultipleRewardPool& pool : Config().WeeklyRewards) most = std::max(most, pool.Index);
    return most;
}

int32_t DailyRewardController::DayOfMonthlyReward(int32_t rewardLevel) const {
    const auto& points = Config().WeeklyRewards;
    return rewardLevel >= 0 && rewardLevel < std::ssize(points)
               ? points[static_cast<size_t>(rewardLevel)].Index
               : MaxMonthlyRewardDays();
}

int32_t DailyRewardController::GetObtainedMonthlyRewardLevel() const {
    int32_t reached = -1;
    for (size_t i = 0; i < Config().WeeklyRewards.size(); ++i)
        if (Config().WeeklyRewards[i].Index <= State->MonthActiveDays) reached = static_cast<int32_t>(i);
    return reached;
}

void DailyRewardController::SetCrownLevel(int32_t level) {
    State->CrownLevel = std::clamp(level, -1, BestCrown);
    Owner().Save(false);
    Owner().Get<CloudController>().UpdatePlayerInfo();
}

// ---- Days --------------------------------------------------------------------------------------------

static int64_t DaysBetween(DateTime from, DateTime to) {
    return (to.Date() - from.Date()) / Engine::TicksPerDay;
}

ActivityCheckResult DailyRewardController::CheckActivity(DateTime currentTime, DateTime lastActivityTime) {
    const int64_t days = DaysBetween(lastActivityTime, currentTime);
    return days <= 0   ? ActivityCheckResult::NotChanged
           : days == 1 ? ActivityCheckResult::DayAdvance
                       : ActivityCheckResult::DaySkipped;
}

void DailyRewardController::UpdateActivity() {
    const TimeController& time = Owner().Get<TimeController>();
    if (!IsEnabled() || !time.IsAvailable()) return;
    const DateTime now = time.TimeZoneTime();
    const ActivityCheckResult result = CheckActivity(now, State->LastActivityTime);
    // After a journey to the west, a day that was counted may come again.
    State->LastActivityTime = std::max(State->LastActivityTime, now);
    if (result == ActivityCheckResult::NotChanged) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    if (result == ActivityCheckResult::DaySkipped) {
        State->LostMonthlyLevel = State->MonthActiveDays;
        ResetProgress(false, true, false);
    }
    AdvanceProgress();
}

void DailyRewardController::AdvanceProgress() {
    constexpr int32_t LastDay = DaysInWeek - 1;
    ++State->TotalActiveDays;
    if (State->ClaimedDailyReward == LastDay && State->WeekStreakLevel == LastDay) {
        State->WeekStreakLevel = 0;
        State->ClaimedDailyReward = -1;
        GenerateWeekRewards();
    } else {
        State->WeekStreakLevel = std::clamp(State->WeekStreakLevel + 1, 0, LastDay);
    }
    const int32_t daysOfMonth = MaxMonthlyRewardDays();
    if (State->MonthActiveDays >= daysOfMonth) {
        State->MonthActiveDays = 1;
        State->ClaimedMonthReward = -1;
        GenerateMonthRewards();
    } else {
        State->MonthActiveDays = std::clamp(State->MonthActiveDays + 1, 0, daysOfMonth);
    }
}

void DailyRewardController::ResetProgress(bool week, bool month, bool total) {
    State->CrownLevel = -1;
    if (week || total) {
        State->WeekStreakLevel = -1;
        State->ClaimedDailyReward = -1;
        GenerateWeekRewards();
    }
    if (month || total) {
        State->ClaimedMonthReward = -1;
        State->MonthActiveDays = 0;
        GenerateMonthRewards();
    }
    if (total) State->TotalActiveDays = 0;
    Owner().Save(true);
}

// ---- Rewards -----------------------------------------------------------------------------------------

void DailyRewardController::GenerateWeekRewards() {
    State->GeneratedDailyRewards.clear();
    const auto& pools = Config().DailyRewards;
    for (size_t day = 0; day < std::min<size_t>(pools.size(), DaysInWeek); ++day) {
        const Infos before(State->GeneratedDailyRewards.begin(), State->GeneratedDailyRewards.end());
        const WeightedRewardItemInfo* drawn = SingleRewardPool::GetRandomReward(pools[day].Rewards, before);
        State->GeneratedDailyRewards.push_back(drawn ? *drawn : WeightedRewardItemInfo());
    }
}

void DailyRewardController::GenerateMonthRewards() {
    State->GeneratedWeeklyRewards.clear();
    const auto& pools = Config().WeeklyRewards;
    const auto isOwned = [this](const RewardItemInfo& reward) { return HasLook(reward); };
    for (size_t i = 0; i < PointsInMonth && !pools.empty(); ++i) {
        MultipleRewardPool pool = pools[std::min(i, pools.size() - 1)];
        std::erase_if(pool.Rewards, isOwned);
        const std::vector<WeightedRewardItemInfo> drawn = pool.GetRewards();
        State->GeneratedWeeklyRewards.push_back({{drawn.begin(), drawn.end()}});
    }
}

// True for an avatar or a frame that the player has already.
bool DailyRewardController::HasLook(const RewardItemInfo& reward) const {
    const bool isFrame = reward.Type == RewardItemType::AvatarFrame;
    if (!isFrame && reward.Type != RewardItemType::Avatar) return false;
    return Owner().Get<VanityItemsController>().IsItemUnlocked(
        VanityItemId::FromString(isFrame ? VanityItemType::Frame : VanityItemType::Avatar, reward.Name));
}

const RewardItemInfo* DailyRewardController::GetDailyReward(int32_t dayIndex) const {
    const auto& rewards = State->GeneratedDailyRewards;
    if (rewards.empty()) {
        Log::TraceError(GameLogTag::Gameplay, "DailyRewardController.GetDailyReward: no generated rewards.");
        return nullptr;
    }
    return &rewards[static_cast<size_t>(std::clamp<int64_t>(dayIndex, 0, std::ssize(rewards) - 1))];
}

DailyRewardController::Infos DailyRewardController::GetMonthlyReward(int32_t rewardLevel) const {
    const auto& rewards = State->GeneratedWeeklyRewards;
    if (rewardLevel >= 0 && rewardLevel < std::ssize(rewards)) {
        const auto& items = rewards[static_cast<size_t>(rewardLevel)].RewardItems;
        return {items.begin(), items.end()};
    }
    if (rewards.empty())
        Log::TraceError(GameLogTag::DailyRewards,
                        "DailyRewardController.GetMonthlyReward: generated reward list is null or empty");
    else
        Log::TraceErrorFormat(GameLogTag::DailyRewards,
                              "DailyRewardController.GetMonthlyReward: generated reward list contains less "
                              "elements than needed (has {0}, need {1})",
                              rewards.size(), rewardLevel + 1);
    return {};
}

DailyRewardController::Items DailyRewardController::ClaimDailyReward(int32_t& level) {
    level = -1;
    if (!CanClaimDailyReward()) return {};
    level = State->WeekStreakLevel;
    const int32_t days = level - State->ClaimedDailyReward;
    Items items;
    for (int32_t day = State->ClaimedDailyReward + 1; day <= level; ++day) {
        const RewardItemInfo* info = GetDailyReward(day);
        if (!info) continue;
        if (auto item = RewardsController::ConvertRewardInfoToRewardItem(*info)) items.push_back(item);
    }
    if (days > 1) Log::TraceFormat(GameLogTag::DailyRewards, "Big reward: {0}", days);
    {
        const UnsaveGroup together = Owner().BeginGroupSave();
        RewardsController& rewards = Owner().Get<RewardsController>();
        rewards.ReceiveRewards(items);
        rewards.ReceiveRewards(false);
        State->ClaimedDailyReward = level;
    }
    Tarvik::EventManager::Fire(DailyRewardClaimed{});
    return items;
}

DailyRewardController::Infos DailyRewardController::ClaimMonthlyReward(int32_t& level) {
    level = -1;
    if (!CanClaimMonthlyReward()) return {};
    level = GetObtainedMonthlyRewardLevel();
    Infos infos = GetMonthlyReward(level);
    const UnsaveGroup together = Owner().BeginGroupSave();
    RewardsController& rewards = Owner().Get<RewardsController>();
    rewards.ReceiveRewards(rewards.ConvertRewardInfosToRewardItems(infos, "daily_reward"));
    State->ClaimedMonthReward = level;
    return infos;
}

}  // namespace Zadodir
