// The config of the league tournaments: targets, rewards, and the rules for moving up or down a league.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Zadodir {

struct TournamentRewardSet {
    int32_t Index = 0;  // unused; the place in the list counts
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<TournamentRewardSet>& f);
};

struct TournamentGroupRewardSet : TournamentRewardSet {
    int32_t ScorePercent = 0;  // the part of the league's `GroupScore` that brings the reward

    static void Describe(Engine::Fields<TournamentGroupRewardSet>& f);
};

struct TournamentLeagueInfo {
    int32_t Index = 0;
    int32_t GroupScore = 0;                              // the target for the sum of all scores in a division
    std::vector<RewardItemInfo> EntryReward;             // for reaching `MinScore`
    std::vector<TournamentRewardSet> IndividualRewards;  // the first entry is for rank 1
    std::vector<TournamentGroupRewardSet> GroupRewards;

    static void Describe(Engine::Fields<TournamentLeagueInfo>& f);
};

struct TournamentEventInfo : BaseEventInfo {
    TournamentTarget Target = TournamentTarget::Unknown;
    int32_t MinScore = 0;   // the score needed to take part
    int32_t GroupSize = 0;  // players in a division; shown to testers only
    // Entry 1 is for the first league. A saved event has only one entry, for the player's own league.
    std::vector<TournamentLeagueInfo> Leagues;

    // If `league` is outside the list, returns the nearest entry; null if the list is empty.
    const TournamentLeagueInfo* GetLeagueInfo(int32_t league) const;

    void TakeMissing(const TournamentEventInfo& model);
    static void Describe(Engine::Fields<TournamentEventInfo>& f);
};

struct TournamentsConfig final : BaseEventConfig<TournamentsConfig, TournamentEventInfo> {
    using TournamentRewardSet = Zadodir::TournamentRewardSet;
    using TournamentGroupRewardSet = Zadodir::TournamentGroupRewardSet;
    using LeagueInfo = TournamentLeagueInfo;

    // The limits for promotion and relegation, in per cent of the ranking: 100 is the first rank.
    int32_t LeagueUpPercent = 0, LeagueDownPercent = 0;
    int32_t MaxLeague = 0, MaxSubleague = 0, StartLeague = 0;
    int32_t PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
    // If a tournament lasts longer than this, it can begin for the player from this long before its start
    // until this long before its end.
    Tarvik::TimeDelta StartMarginTime;
    int32_t MinLeaguePlayerCount = 0;  // players of smaller divisions stay in their league
    std::vector<TournamentRewardSet> CommonIndividualRewards;  // unused

    static void Describe(Engine::Fields<TournamentsConfig>& f);
};

}  // namespace Zadodir
