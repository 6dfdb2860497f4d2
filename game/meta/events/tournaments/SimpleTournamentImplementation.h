// The league tournament, with three kinds of rewards: for taking part, for the division's common score, and
// for the rank.
#pragma once

#include "game/meta/events/tournaments/BaseTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentWrapper.h"

namespace Zadodir {

class TournamentsController;

class SimpleTournamentImplementation final : public BaseTournamentImplementation {
public:
    static constexpr const char* TournamentTypeName = "simple";

    SimpleTournamentImplementation(TournamentsController& owner, float postScoreCooldown,
                                   float receiveScoreCooldown, float updateInterval, bool enableDebug);

    const char* TournamentType() const override { return TournamentTypeName; }
    std::shared_ptr<Zadodir::TournamentWrapper> TournamentWrapper() const {
        return std::static_pointer_cast<Zadodir::TournamentWrapper>(Wrapper());
    }

    // ---- The division's score and its rewards. Levels are indices in the league's list; -1: none.
    int32_t MaxGroupTarget() const;
    int32_t TotalGroupScore() const;
    int32_t GetAvailableGroupRewardLevel() const;
    int32_t GetGroupRewardScoreForLevel(int32_t level) const;
    Rewards GetGroupRewardByLevel(int32_t level) const;
    bool HasUnreceivedGroupReward() const;
    Rewards GetCombinedUnclaimedGroupReward() const;
    bool ApplyGroupReward();  // grants the unclaimed rewards of all levels that the division has reached

    // ---- The entry reward, for reaching `MinScore`
    bool IsEntryRewardClaimed() const;
    bool CanClaimEntryReward() const;
    Rewards GetEntryReward() const;
    bool ApplyEntryReward();

    // ---- The reward for the rank
    Rewards GetIndividualRewardForRank(int32_t rank) const override;

    bool HasUnrewardedProgress() const override {
        return CanClaimIndividualReward() || HasUnreceivedGroupReward();
    }
    Rewards GetFinalRewards() const override;

    void UpdateWrapper() override;
    void OnLevelWon(const LevelId& level) override;
    void UpdateDivisionScores(TournamentDivision& division, const Scores& playerScores) override;
    std::string GetDivisionIdString() const override;

protected:
    void CreateEventState(const BaseEventInfo& eventInfo) override;
    Tournament CreateWrapper() override;
    void EventFinishActions() override;
    void LogFinalReward() const override;

private:
    const TournamentLeagueInfo* GetLeagueConfig() const;
    const TournamentGroupRewardSet* FindGroupReward(int32_t level) const;
    void LogReward(int32_t level, const Rewards& rewards, const char* kind) const;

    TournamentsController& _owner;
};

}  // namespace Zadodir
