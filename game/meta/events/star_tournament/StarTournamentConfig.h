// The star tournaments. Each has one leaderboard for all players, and a series of short tournaments.
#pragma once

#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

std::vector<RewardItemInfo> RewardsOfRank(const std::vector<TournamentRewardSet>& byRank, int32_t rank);

struct SubTournamentInfo : BaseEventInfo {
    std::string TargetRestaurant;  // where points count `PointsMultiplier` times
    float PointsMultiplier = 1;
    std::vector<TournamentRewardSet> IndividualRewards;  // by rank in the division

    static void Describe(Engine::Fields<SubTournamentInfo>& f);
};

struct StarTournamentEventInfo : BaseEventInfo {
    int32_t GroupSize = 0;                           // unused
    std::vector<TournamentRewardSet> GlobalRewards;  // by rank on the leaderboard for all players
    std::vector<RewardItemInfo> PromoRewards;
    std::vector<SubTournamentInfo> Events;  // the short tournaments

    const SubTournamentInfo* GetSubEventInfo(const std::string& eventId) const;

    void TakeMissing(const StarTournamentEventInfo& model);
    static void Describe(Engine::Fields<StarTournamentEventInfo>& f);
};

struct StarTournamentConfig final : BaseEventConfig<StarTournamentConfig, StarTournamentEventInfo> {
    using SubTournamentInfo = Zadodir::SubTournamentInfo;
    using TournamentRewardSet = Zadodir::TournamentRewardSet;

    int32_t PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
    // Players can join a tournament from this long before its start until this long before its end.
    Tarvik::TimeDelta StartMarginTime;

    static void Describe(Engine::Fields<StarTournamentConfig>& f);
};

}  // namespace Zadodir
