#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

using Engine::Fields;

void TournamentRewardSet::Describe(Fields<TournamentRewardSet>& f) {
    f.Value("reward_index", &TournamentRewardSet::Index);
    f.List("reward", &TournamentRewardSet::Rewards).Parent("rewards");
}

void TournamentGroupRewardSet::Describe(Fields<TournamentGroupRewardSet>& f) {
    f.Base<TournamentRewardSet>();
    f.Value("score_percent", &TournamentGroupRewardSet::ScorePercent);
}

void TournamentLeagueInfo::Describe(Fields<TournamentLeagueInfo>& f) {
    f.Value("number", &TournamentLeagueInfo::Index);
    f.Value("group_score", &TournamentLeagueInfo::GroupScore);
    f.List("reward", &TournamentLeagueInfo::EntryReward).Parent("entry_reward");
    f.List("individual_reward", &TournamentLeagueInfo::IndividualRewards).Parent("individual_rewards");
    f.List("group_reward", &TournamentLeagueInfo::GroupRewards).Parent("group_rewards");
}

void TournamentEventInfo::Describe(Fields<TournamentEventInfo>& f) {
    f.Base<BaseEventInfo>();
    f.Value("target", &TournamentEventInfo::Target);
    f.Value("min_score", &TournamentEventInfo::MinScore);
    f.Value("group_size", &TournamentEventInfo::GroupSize);
    f.List("league", &TournamentEventInfo::Leagues).Parent("leagues");
}

void TournamentEventInfo::TakeMissing(const TournamentEventInfo& model) {
    if (Leagues.empty()) Leagues = model.Leagues;
}

const TournamentLeagueInfo* TournamentEventInfo::GetLeagueInfo(int32_t league) const {
    if (Leagues.empty()) return nullptr;
    return &Leagues[static_cast<size_t>(std::clamp<int64_t>(league, 0, std::ssize(Leagues) - 1))];
}

void TournamentsConfig::Describe(Fields<TournamentsConfig>& f) {
    f.Base<BaseEventConfig>();
    f.Value("league_up_percent", &TournamentsConfig::LeagueUpPercent);
    f.Value("league_down_percent", &TournamentsConfig::LeagueDownPercent);
    f.Value("max_league", &TournamentsConfig::MaxLeague);
    f.Value("max_subleague", &TournamentsConfig::MaxSubleague);
    f.Value("start_league", &TournamentsConfig::StartLeague);
    f.Value("post_score_cooldown", &TournamentsConfig::PostScoreCooldown);
    f.Value("receive_score_cooldown", &TournamentsConfig::ReceiveScoreCooldown);
    f.Value("start_margin_time", &TournamentsConfig::StartMarginTime);
    f.Value("league_min_count", &TournamentsConfig::MinLeaguePlayerCount);
    f.List("individual_reward", &TournamentsConfig::CommonIndividualRewards)
        .Parent("common_individual_rewards");
}

}  // namespace Zadodir
