// Tournaments with any number of made-up players, for pictures, measurements and tests. They replace the
// tournament managers of the open scene.
#pragma once

#include "framework/bundles/SharedAsset.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/tournaments/TournamentDivision.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

// A player whose rank lies beyond the number of competitors is the last in the list.
std::shared_ptr<TournamentDivision> MadeUpDivision(int32_t competitors, int32_t playerRank);

// Answers the manager's questions largely from public fields, which a caller can change after
// Begin to show another situation; the getters read them at each call. The division and the rank
// are private and set together by Begin, so that they match.
class ShownTournament final : public TournamentsManager {
public:
    Zadodir::TournamentTarget Target = Zadodir::TournamentTarget::Dishes;
    TournamentStateEnum State = TournamentStateEnum::Active;
    Tarvik::TimeDelta Remaining = Tarvik::TimeDelta::FromSec(2 * 86400 + 5 * 3600 + 60);
    // With these values the threshold for the entry reward is met, as 240 is at least 100, and
    // ClaimedLevel -1 means that not even level 0 was claimed.
    int32_t Score = 240, Needed = 100, Seen = 0, ClaimedLevel = -1;
    bool IsEntryClaimed = true;

    static ShownTournament& Begin(int32_t competitors, int32_t rank);

    bool HasActiveEventInState() const override { return true; }
    bool IsEventActive() const override { return true; }
    bool IsContentReady() const override { return true; }
    bool IsEventIntroduced() const override { return true; }
    TournamentStateEnum EventStateEnum() const override { return State; }
    Tarvik::TimeDelta RemainingTime() const override { return Remaining; }
    Zadodir::TournamentTarget TournamentTarget() const override { return Target; }
    // Depends on the time left and not on State, so setting Remaining to zero is what stops the
    // earning of points.
    bool CanEarnScores() const override { return !Remaining.IsZero(); }
    int32_t PlayerScore() const override { return Score; }
    int32_t PlayerLocalScore() const override { return Score; }
    int32_t MinScore() const override { return Needed; }
    int32_t SeenRank() const override { return Seen; }
    // Until this is called, Seen keeps its own value, 0 at first, and can differ from the rank
    // given to Begin.
    void UpdateSeenRank() override { Seen = _rank; }
    Division GetDivisionInfo() const override { return _division; }
    std::shared_ptr<const PlayerInfo> CreateLocalPlayerInfo(int32_t rank) const override;

    // Needs IsEntryClaimed to be set to false first, since it starts as true.
    bool CanClaimEntryReward() const override { return !IsEntryClaimed && Score >= Needed; }
    bool IsEntryRewardClaimed() const override { return IsEntryClaimed; }
    bool CanClaimIndividualReward() const override { return State == TournamentStateEnum::EndWithReward; }
    // True at the start, when level 0 is available and -1 is claimed. Setting ClaimedLevel to 0
    // makes it false.
    bool HasUnreceivedGroupReward() const override { return AvailableGroupRewardLevel() > ClaimedLevel; }
    bool HasUnrewardedProgress() const override {
        return CanClaimIndividualReward() || HasUnreceivedGroupReward();
    }
    Rewards GetEntryReward() const override;
    Rewards GetIndividualRewardAtRank(int32_t rank) const override;
    Rewards GetGroupRewardByLevel(int32_t level) const override;
    // Level 0 needs 2000 points and level 1 needs 4000. AvailableGroupRewardLevel uses the same
    // step of 2000 and has to change along with this.
    int32_t GetGroupRewardScoreForLevel(int32_t level) const override { return 2000 * (level + 1); }
    int32_t GroupScore() const override { return 2900; }
    int32_t ClaimedGroupReward() const override { return ClaimedLevel; }
    // Inverts GetGroupRewardScoreForLevel by integer division: 2900 / 2000 is 1, and minus 1 gives
    // level 0. A score below 2000 would give -1, which stands for no level.
    int32_t AvailableGroupRewardLevel() const override { return GroupScore() / 2000 - 1; }

    void ApplyEventIntroduction() override {}
    Engine::Promise<Setup> LoadSpriteSetup() override { return _pictures.Load(); }

private:
    using Pictures = Tarvik::SharedAsset<TournamentResourceSetup>;

    std::shared_ptr<TournamentDivision> _division;
    int32_t _rank = 0;
    Pictures _pictures{"events_tournaments_dishes", "SpriteSetup_tournament"};
};

// One division and one rank serve both the global leaderboard and the sub-tournament, so the two
// lists show the same players in the same places. Begin sets both; the public fields can be
// changed afterwards.
class ShownStarTournament final : public StarTournamentManager {
public:
    Tarvik::TimeDelta Remaining = Tarvik::TimeDelta::FromSec(20 * 86400 + 3 * 3600 + 60);
    Tarvik::TimeDelta RoundRemaining = Tarvik::TimeDelta::FromSec(3 * 86400 + 4 * 3600 + 60);
    // Read for both leaderboards, so they can't have been seen at different ranks.
    int32_t Seen = 0;

    static ShownStarTournament& Begin(int32_t competitors, int32_t rank);

    bool HasActiveEventInState() const override { return true; }
    bool IsEventActive() const override { return true; }
    bool IsEventIntroduced() const override { return true; }
    bool IsContentReady() const override { return true; }
    Tarvik::TimeDelta RemainingTime() const override { return Remaining; }
    Tarvik::TimeDelta SubTournamentRemainingTime() const override { return RoundRemaining; }
    bool HasCurrentSubTournament() const override { return true; }
    bool IsLastSubTournamentFinished() const override { return false; }
    // Matches the sprite goal-SandTerrace that GetRestaurantOfTheWeekSprite looks up; a change
    // here needs the same change there.
    std::string GetCurrentTargetRestaurantName() const override { return "SandTerrace"; }
    Engine::Promise<Icon> GetRestaurantOfTheWeekSprite() override;

    int32_t RankInGlobalLeaderboard() const override { return _rank; }
    int32_t RankInSubTournament() const override { return _rank; }
    int32_t SeenRankInLeaderboard() const override { return Seen; }
    int32_t SeenRankInSubTournament() const override { return Seen; }
    Division GetGlobalLeaderboardDivision() const override { return _division; }
    Division GetSubTournamentDivision() const override { return _division; }
    Player CreateLocalPlayerInfoForLeaderboard(int32_t rank) const override;
    Player CreateLocalPlayerInfoForSubTournament(int32_t rank) const override;

    Rewards GetGlobalRewardAtRank(int32_t rank) const override;
    Rewards GetSubTournamentRewardAtRank(int32_t rank) const override;
    Rewards GetPromoRewards() const override;

private:
    Division _division;
    int32_t _rank = 0;
};

}  // namespace Zadodir
