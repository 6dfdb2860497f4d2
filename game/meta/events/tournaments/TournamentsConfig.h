// The league tournaments that there are, and what their leagues pay.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Zadodir {

struct TournamentRewardSet {
    int32_t Index = 0;  // says nothing: places in the lists count
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<TournamentRewardSet>& f);
};

struct TournamentGroupRewardSet : TournamentRewardSet {
    int32_t ScorePercent = 0;  // of the league's group score

    static void Describe(Engine::Fields<TournamentGroupRewardSet>& f);
};

struct TournamentLeagueInfo {
    int32_t Index = 0;
    int32_t GroupScore = 0;                              // what a division is to reach together
    std::vector<RewardItemInfo> EntryReward;             // for the least score
    std::vector<TournamentRewardSet> IndividualRewards;  // by rank
    std::vector<TournamentGroupRewardSet> GroupRewards;  // for parts of the group score

    static void Describe(Engine::Fields<TournamentLeagueInfo>& f);
};

struct TournamentEventInfo : BaseEventInfo {
    TournamentTarget Target = TournamentTarget::Unknown;
    int32_t MinScore = 0;                       // from here on the player takes part
    int32_t GroupSize = 0;                      // of a division; the cloud has its own
    std::vector<TournamentLeagueInfo> Leagues;  // the first one is for nobody: leagues are numbered from 1

    const TournamentLeagueInfo* GetLeagueInfo(int32_t league) const;  // the nearest there is; or nullptr

    void TakeMissing(const TournamentEventInfo& model);
    static void Describe(Engine::Fields<TournamentEventInfo>& f);
};

struct TournamentsConfig final : BaseEventConfig<TournamentsConfig, TournamentEventInfo> {
    using TournamentRewardSet = Zadodir::TournamentRewardSet;
    using TournamentGroupRewardSet = Zadodir::TournamentGroupRewardSet;
    using LeagueInfo = TournamentLeagueInfo;

    // How good a rank has to be to go up a league, and how bad to go down: 100 is the best.
    int32_t LeagueUpPercent = 0, LeagueDownPercent = 0;
    int32_t MaxLeague = 0, MaxSubleague = 0, StartLeague = 0;
    int32_t PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
    Tarvik::TimeDelta StartMarginTime;  // so much earlier players may begin, and nobody begins so late
    int32_t MinLeaguePlayerCount = 0;   // smaller divisions move nobody to another league
    std::vector<TournamentRewardSet> CommonIndividualRewards;  // of no use

    static void Describe(Engine::Fields<TournamentsConfig>& f);
};

}  // namespace Zadodir
