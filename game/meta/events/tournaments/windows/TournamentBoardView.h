// A `TournamentRatingView` that gets its players and prizes from a manager of the scene. Empty if the scene
// doesn't have that manager.
#pragma once

#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/windows/TournamentRatingView.h"

namespace Zadodir {

template <class TManager>
struct TournamentBoard {
    using View = TournamentRatingView;

    View::Division (TManager::*Competitors)() const;
    View::Player (TManager::*LocalPlayer)(int32_t rank) const;
    View::Rewards (TManager::*RewardAtRank)(int32_t rank) const;
    bool (TManager::*CanClaimReward)() const;
    Tarvik::TimeDelta (TManager::*RemainingTime)() const;

    int32_t (TManager::*SeenRank)() const;
    int32_t (TManager::*Rank)() const;
    void (TManager::*UpdateSeenRank)();
};

template <class TManager>
class TournamentBoardView : public TournamentRatingView {
public:
    Rewards GetRewardAtRank(int32_t rank) const override { return Ask(_board.RewardAtRank, rank); }
    bool CanPlayerClaimReward() const override { return Ask(_board.CanClaimReward); }
    bool IsOver() const override { return Ask(_board.RemainingTime).IsZero(); }

protected:
    explicit TournamentBoardView(const TournamentBoard<TManager>& board) : _board(board) {}

    static Engine::Ref<TManager> Tournament() { return GameState::TryGetManager<TManager>(); }

    Division GetDivisionInfo() const override { return Ask(_board.Competitors); }
    Player CreateLocalPlayerInfo(int32_t rank) const override { return Ask(_board.LocalPlayer, rank); }

    void UpdateSeenRank() override {
        const auto tournament = Tournament();
        if (!tournament) return;
        const int32_t previous = Ask(_board.SeenRank);
        (*tournament.*_board.UpdateSeenRank)();
        PlayAnimation(previous, Ask(_board.Rank));
    }

private:
    template <class Answer, class... Arguments>
    static Answer Ask(Answer (TManager::*question)(Arguments...) const, Arguments... arguments) {
        const auto tournament = Tournament();
        return tournament ? (*tournament.*question)(arguments...) : Answer();
    }

    const TournamentBoard<TManager> _board;
};

}  // namespace Zadodir
