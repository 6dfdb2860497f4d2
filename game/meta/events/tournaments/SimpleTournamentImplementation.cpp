/*
 * Runs the league tournament: a won level gives points to post, loaded scores update the division,
 * and the league's config turns the division's total and the player's rank into rewards. The
 * league and the marks for claimed rewards live in the owner's current event state, which the
 * methods reach directly or through the wrapper. Each grant hands out the rewards, sets its mark
 * and then saves, and the marks keep a reward from being granted twice. When the tournament
 * finishes, its result moves the player between leagues.
 */
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"

#include "engine/core/Text.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/boards/LeaderboardRecords.h"
#include "game/core/configs/Configs.h"
#include "game/meta/events/tournaments/TournamentLeagueHandler.h"
#include "game/meta/events/tournaments/TournamentTargetHandler.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using enum TournamentStateEnum;

// Keeps a reference to `owner`, which must outlive this object. The owner's state and config are
// used at once, so both must exist by now.
SimpleTournamentImplementation::SimpleTournamentImplementation(TournamentsController& owner,
                                                               float postScoreCooldown,
                                                               float receiveScoreCooldown,
                                                               float updateInterval, bool enableDebug)
    : BaseTournamentImplementation([&owner] { return &owner; }, postScoreCooldown, receiveScoreCooldown,
                                   updateInterval, "PlayerTournamentTemplate", enableDebug),
      _owner(owner) {
    TournamentLeagueHandler(*owner.GetState(), *owner.GetConfig()).TrySetDefaultLeagueForNewPlayer();
}

// Returns null if there is no wrapper, and the callers take null to mean no target and no rewards.
// The league is the one stored in the tournament, not the player's current one.
const TournamentLeagueInfo* SimpleTournamentImplementation::GetLeagueConfig() const {
    const auto tournament = TournamentWrapper();
    return tournament ? tournament->EventInfo().GetLeagueInfo(tournament->LeagueIndex()) : nullptr;
}

// ---- The division's score ----------------------------------------------------------------------------

int32_t SimpleTournamentImplementation::MaxGroupTarget() const {
    const TournamentLeagueInfo* league = GetLeagueConfig();
    return league ? league->GroupScore : 0;
}

// Adds up the loaded players' scores. Until the list is loaded it returns the total saved by
// `UpdateDivisionScores`, so that the progress of the division doesn't drop to 0 meanwhile.
int32_t SimpleTournamentImplementation::TotalGroupScore() const {
    const Division division = GetOrCreateDivisionInfo();
    if (!division || division->Places.empty()) {  // the division's players aren't loaded
        const auto& tournament = _owner.GetCurrentEventState();
        return tournament ? tournament->LastGroupScore : 0;
    }
    // Summed in 64 bits, as two scores of 2,000,000,000 already exceed `int32_t`. The result is
    // then limited to 0 … `INT32_MAX`.
    int64_t total = 0;
    for (const TournamentDivision::Player& player : division->Places) total += player->Scores;
    return static_cast<int32_t>(std::clamp<int64_t>(total, 0, INT32_MAX));
}

// Checks the range for the methods that take a level, so they accept -1 or a level past the end
// and answer with 0 or no rewards.
const TournamentGroupRewardSet* SimpleTournamentImplementation::FindGroupReward(int32_t level) const {
    const TournamentLeagueInfo* league = GetLeagueConfig();
    const bool isThere = league && level >= 0 && level < std::ssize(league->GroupRewards);
    return isThere ? &league->GroupRewards[static_cast<size_t>(level)] : nullptr;
}

int32_t SimpleTournamentImplementation::GetGroupRewardScoreForLevel(int32_t level) const {
    const TournamentGroupRewardSet* reward = FindGroupReward(level);
    // Multiplies in 64 bits before dividing: 50 percent of 50,000,000 passes through
    // 2,500,000,000, too much for `int32_t`. Fractions are dropped, so 33 percent of 50 is 16.
    return reward ? static_cast<int32_t>(int64_t{reward->ScorePercent} * MaxGroupTarget() / 100) : 0;
}

BaseTournamentImplementation::Rewards SimpleTournamentImplementation::GetGroupRewardByLevel(
    int32_t level) const {
    const TournamentGroupRewardSet* reward = FindGroupReward(level);
    return reward ? reward->Rewards : Rewards();
}

// Searches from the last level down for one whose score is reached. With a target of 1000, levels
// at 25, 50 and 100 percent and a total of 600, level 2 needs 1000 and fails, level 1 needs 500
// and is returned. The levels below count as reached without a check, so the config must list them
// by rising percentage. Returns -1 if even the first is out of reach.
int32_t SimpleTournamentImplementation::GetAvailableGroupRewardLevel() const {
    const TournamentLeagueInfo* league = GetLeagueConfig();
    // Without a target score, every reward would count as reached.
    if (!league || league->GroupScore <= 0) return -1;
    const int32_t total = TotalGroupScore();
    auto level = static_cast<int32_t>(league->GroupRewards.size()) - 1;
    while (level >= 0 && total < GetGroupRewardScoreForLevel(level)) --level;
    return level;
}

bool SimpleTournamentImplementation::HasUnreceivedGroupReward() const {
    const TournamentStateEnum state = _owner.CurrentState();
    // In these states the group reward is withheld, whatever the division's score is.
    if (state == FirstScore || state == EndNoReward || state == Invalid) return false;
    return TournamentWrapper() &&
           TournamentWrapper()->LeagueState().ClaimedGroupReward < GetAvailableGroupRewardLevel();
}

// Joins the rewards of the levels above the claimed one, up to the highest reached: with level 0
// claimed and level 2 reached, those of levels 1 and 2. It changes no mark, so it also serves to
// preview the rewards.
BaseTournamentImplementation::Rewards SimpleTournamentImplementation::GetCombinedUnclaimedGroupReward()
    const {
    Rewards all;
    if (!HasUnreceivedGroupReward()) return all;
    const int32_t last = GetAvailableGroupRewardLevel();
    for (int32_t level = TournamentWrapper()->LeagueState().ClaimedGroupReward + 1; level <= last; ++level) {
        const Rewards rewards = GetGroupRewardByLevel(level);
        all.insert(all.end(), rewards.begin(), rewards.end());
    }
    return all;
}

bool SimpleTournamentImplementation::ApplyGroupReward() {
    const auto tournament = TournamentWrapper();
    // Must be collected before `ClaimedGroupReward` changes below, since the list is computed from
    // it and would then be empty.
    const Rewards rewards = GetCombinedUnclaimedGroupReward();
    if (!IsEventActive() || !tournament || rewards.empty()) return false;

    const UnsaveGroup together;
    GameState::Instance().Get<RewardsController>().ReceiveRewards(rewards, "live_ops");
    // A reference, so the assignment below writes into the tournament's state.
    int32_t& claimed = tournament->LeagueState().ClaimedGroupReward;
    claimed = GetAvailableGroupRewardLevel();
    // Levels are logged from 1, because 0 stands for the entry reward: reaching index 0 is logged
    // as level 1.
    LogReward(claimed + 1, rewards, "group_reward");
    // Comes after the mark has moved, so `HasUnreceivedGroupReward` no longer reports these
    // rewards while the event finishes.
    if (CurrentState() == EndWithReward) TryFinishEvent();
    GameState::Instance().Save(false);
    return true;
}

// ---- The entry reward, for reaching `MinScore` -------------------------------------------------------

bool SimpleTournamentImplementation::IsEntryRewardClaimed() const {
    const auto& tournament = _owner.GetCurrentEventState();
    return tournament && tournament->IsEntryRewardClaimed;
}

// Compares the local score, which includes points that aren't posted yet, so the player needn't
// wait for a post to claim the reward.
bool SimpleTournamentImplementation::CanClaimEntryReward() const {
    const auto tournament = TournamentWrapper();
    return tournament && IsEventActive() && !IsEntryRewardClaimed() &&
           tournament->LocalScore() >= tournament->MinScore();
}

BaseTournamentImplementation::Rewards SimpleTournamentImplementation::GetEntryReward() const {
    const TournamentLeagueInfo* league = GetLeagueConfig();
    return league ? league->EntryReward : Rewards();
}

// Does nothing if the reward can't be claimed, so `EventFinishActions` can call it without a
// check. If the league has no entry reward, it still sets the mark and returns true.
bool SimpleTournamentImplementation::ApplyEntryReward() {
    if (!CanClaimEntryReward()) return false;
    const UnsaveGroup together;
    const Rewards rewards = GetEntryReward();
    GameState::Instance().Get<RewardsController>().ReceiveRewards(rewards, "live_ops");
    TournamentWrapper()->LeagueState().IsEntryRewardClaimed = true;
    LogReward(0, rewards, "entry_reward");
    GameState::Instance().Save(false);
    return true;
}

// ---- The reward for the rank -------------------------------------------------------------------------

BaseTournamentImplementation::Rewards SimpleTournamentImplementation::GetIndividualRewardForRank(
    int32_t rank) const {
    const TournamentLeagueInfo* league = GetLeagueConfig();
    // Rank 0 means no rank and gets nothing. Rank 1 is at index 0, so the last rank with a reward
    // equals the size of the list.
    if (!league || rank < 1 || rank > std::ssize(league->IndividualRewards)) return {};
    // A copy, because the avatar frame is added to it and the config must stay unchanged.
    Rewards rewards = league->IndividualRewards[static_cast<size_t>(rank) - 1].Rewards;
    // The first three ranks get a frame on top of the configured rewards, for instance
    // `Default;tournament_2` for rank 2. A list shorter than three gives no frame to the ranks
    // beyond its end.
    if (rank <= 3)
        rewards.push_back({.Name = Engine::Format("Default;tournament_{0}", rank),
                           .Type = RewardItemType::AvatarFrame,
                           .Value = 1});
    return rewards;
}

// Only computes the list: it grants nothing and sets no mark. The entry reward isn't part of it.
BaseTournamentImplementation::Rewards SimpleTournamentImplementation::GetFinalRewards() const {
    Rewards all = GetIndividualRewardForRank(PlayerRank());
    const Rewards ofGroup = GetCombinedUnclaimedGroupReward();
    all.insert(all.end(), ofGroup.begin(), ofGroup.end());
    return all;
}

// Has to run while the group rewards are still unclaimed, or they would be missing from the log.
void SimpleTournamentImplementation::LogFinalReward() const {
    LogReward(GetAvailableGroupRewardLevel() + 1, GetFinalRewards(), "final_reward");
}

// Needs a wrapper, as the event's id and start time come from its info.
void SimpleTournamentImplementation::LogReward(int32_t level, const Rewards& rewards,
                                               const char* kind) const {
    const BaseEventInfo& info = *Wrapper()->Info;
    EventSurroundings::LogReward(info.Id, "tournament", info.StartTime, level, rewards, kind);
}

// ---- Start and end -----------------------------------------------------------------------------------

void SimpleTournamentImplementation::OnLevelWon(const LevelId&) {
    // The target's handler decides how many points the win is worth. The owner keeps the number as
    // the last change, and the same number is posted.
    _owner.LastPlayerScoreChange = TournamentTargetHandler::Of(_owner.CurrentTarget()).OnLevelWon();
    PostScores(_owner.LastPlayerScoreChange);
}

// `eventInfo` must be a `TournamentEventInfo`, as the cast isn't checked. `BeginEvent` comes first
// because the state filled in below is read from the owner afterwards.
void SimpleTournamentImplementation::CreateEventState(const BaseEventInfo& eventInfo) {
    _owner.BeginEvent(static_cast<const TournamentEventInfo&>(eventInfo), FirstScore);
    TournamentState& tournament = *_owner.GetCurrentEventState();
    // Copies the league into the tournament, so a later change of the player's league doesn't
    // alter the rewards or the division id of this one.
    tournament.LeagueIndex = _owner.GetState()->CurrentLeague;
    tournament.SubLeagueIndex = _owner.GetState()->CurrentSubLeague;
    _owner.SaveCurrentTarget();
}

// Also gives a new player their first league, as the config may have had no `StartLeague` before.
void SimpleTournamentImplementation::UpdateWrapper() {
    TournamentLeagueHandler(*_owner.GetState(), *_owner.GetConfig()).TrySetDefaultLeagueForNewPlayer();
    BaseTournamentImplementation::UpdateWrapper();
}

BaseTournamentImplementation::Tournament SimpleTournamentImplementation::CreateWrapper() {
    const auto& tournament = _owner.GetCurrentEventState();
    if (!tournament) return nullptr;
    const auto info = _owner.CurrentEventInfo();
    if (!info) {
        // After the failure below the state is `Invalid`, so further calls end here and don't log
        // the error again.
        if (tournament->CurrentState == Invalid) return nullptr;
        Tarvik::Log::TraceErrorFormat(
            GameLogTag::Tournaments,
            "SimpleTournamentImplementation.CreateWrapper: Cannot find config info for "
            "tournament '{0}', setting active tournament to invalid state ",
            tournament->EventId);
        ChangeEventState(Invalid);
        return nullptr;
    }
    // `TournamentWrapper()` casts without a check, so whatever is created here must derive from
    // the `TournamentWrapper` class.
    if (Configs::Current().EnableCloud)
        return std::make_shared<Zadodir::TournamentWrapper>(tournament, info, _owner.LocalStorage());
    return std::make_shared<DebugTournamentWrapper>(tournament, info, _owner.LocalStorage());
}

// Gives `League3_SubLeague2` for league 3 and sub-league 2, and `League1_SubLeague1` if there is
// no tournament.
std::string SimpleTournamentImplementation::GetDivisionIdString() const {
    const auto& tournament = _owner.GetCurrentEventState();
    return Engine::Format("League{0}_SubLeague{1}", tournament ? tournament->LeagueIndex : 1,
                          tournament ? tournament->SubLeagueIndex : 1);
}

void SimpleTournamentImplementation::UpdateDivisionScores(TournamentDivision& division,
                                                          const Scores& playerScores) {
    // Must come first, because the number of competitors is read from `division.Places` below. A
    // wrapper must exist too.
    BaseTournamentImplementation::UpdateDivisionScores(division, playerScores);
    int64_t total = 0;
    for (const PlayerLeaderboardScore& score : playerScores) total += score.score;
    TournamentState& tournament = TournamentWrapper()->LeagueState();
    // Saves the total and the count with the tournament, so that `TotalGroupScore` and
    // `UpdateLeague` can work when the list of players isn't loaded.
    tournament.LastGroupScore = static_cast<int32_t>(std::clamp<int64_t>(total, 0, INT32_MAX));
    tournament.Competitors = static_cast<int32_t>(division.Places.size());
}

// The wrapper must still exist, as the league and the rank are read through it. The cloud update
// comes last, after the league and the vanity rank have changed.
void SimpleTournamentImplementation::EventFinishActions() {
    ApplyEntryReward();  // the entry reward can't be claimed once the tournament is completed
    TournamentLeagueHandler(*_owner.GetState(), *_owner.GetConfig()).UpdateLeague(*TournamentWrapper());
    _owner.SetVanityRank(PlayerRank());
    GameState::Instance().Get<CloudController>().UpdatePlayerInfo();
}

}  // namespace Zadodir
