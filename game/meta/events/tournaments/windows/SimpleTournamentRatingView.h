// The player's division of the league tournament.
#pragma once

#include "game/meta/events/tournaments/windows/TournamentRatingView.h"

namespace Zadodir {

class SimpleTournamentRatingView final : public TournamentRatingView {
public:
    bool UpdateStatusMessage() override;
    Rewards GetRewardAtRank(int32_t rank) const override;
    bool CanPlayerClaimReward() const override;

protected:
    Division GetDivisionInfo() const override;
    Player CreateLocalPlayerInfo(int32_t rank) const override;
    void UpdateSeenRank() override;
};

}  // namespace Zadodir
