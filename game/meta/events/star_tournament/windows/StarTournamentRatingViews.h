// The two lists of the star tournament.
#pragma once

#include "game/meta/events/tournaments/windows/TournamentRatingView.h"

namespace Zadodir {

// The player's division in the present round.
class SubTournamentRatingView final : public TournamentRatingView {
public:
    bool ShowTop3Frames() const override { return false; }
    bool UpdateStatusMessage() override;
    Rewards GetRewardAtRank(int32_t rank) const override;
    bool CanPlayerClaimReward() const override;

protected:
    Division GetDivisionInfo() const override;
    Player CreateLocalPlayerInfo(int32_t rank) const override;
    void UpdateSeenRank() override;
};

// The best of all players, and the player wherever they are.
class LeaderboardRatingView final : public TournamentRatingView {
public:
    bool ShowTop3Frames() const override { return false; }
    Rewards GetRewardAtRank(int32_t rank) const override;
    bool CanPlayerClaimReward() const override;

protected:
    Division GetDivisionInfo() const override;
    Player CreateLocalPlayerInfo(int32_t rank) const override;
    void UpdateSeenRank() override;
};

}  // namespace Zadodir
