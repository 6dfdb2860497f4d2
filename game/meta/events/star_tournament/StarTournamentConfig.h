// The star tournaments that there are: each has a board for everybody, and short tournaments one after the other, in which
// one restaurant counts most.
#pragma once

#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

// None for who is worse than all of them, and for rank 0.
std::vector<RewardItemInfo> RewardsOfRank(const std::vector<TournamentRewardSet>& byRank, int32_t rank);

struct SubTournamentInfo : BaseEventInfo {
    std::string TargetRestaurant;                        // the restaurant of the week
    float PointsMultiplier = 1;                          // for what is won there
    std::vector<TournamentRewardSet> IndividualRewards;  // by rank in the division

    static void Describe(Engine::Fields<SubTournamentInfo>& f);
};

struct StarTournamentEventInfo : BaseEventInfo {
    int32_t GroupSize = 0;                           // says nothing
    std::vector<TournamentRewardSet> GlobalRewards;  // by rank on the board for everybody
    std::vector<RewardItemInfo> PromoRewards;        // for a look at what can be won
    std::vector<SubTournamentInfo> Events;           // in their order

    const SubTournamentInfo* GetSubEventInfo(const std::string& eventId) const;  // or nullptr

    void TakeMissing(const StarTournamentEventInfo& model);
    static void Describe(Engine::Fields<StarTournamentEventInfo>& f);
};

struct StarTournamentConfig final : BaseEventConfig<StarTournamentConfig, StarTournamentEventInfo> {
    using SubTournamentInfo = Zadodir::SubTournamentInfo;
    using TournamentRewardSet = Zadodir::TournamentRewardSet;

    int32_t PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
    Tarvik::TimeDelta StartMarginTime;  // so much earlier players may begin, and nobody begins so late

    static void Describe(Engine::Fields<StarTournamentConfig>& f);
};

}  // namespace Zadodir
