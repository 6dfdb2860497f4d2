// A tournament's talk with the cloud: where the player competes, what they have won since, and how all others stand. Ask
// only when nothing of the kind is in progress and its cooldown has passed; both are for the caller to look at.
//
// A request that nobody answers fails in the end. A post may have arrived though nothing is heard of it: the next one looks
// first at what the board has, so that nothing counts twice.
#pragma once

#include <functional>

#include "game/cloud/boards/LeaderboardService.h"
#include "game/cloud/boards/TournamentService.h"

namespace Zadodir {

class BaseTournamentWrapper;

class TournamentServiceHandler final : public Engine::Referable {
public:
    static constexpr float LongestWait = 30;  // seconds; no answer until then means that none will come

    // What is asked for keeps its tournament: the config may change before the answer comes.
    using Tournament = std::shared_ptr<BaseTournamentWrapper>;
    struct Division {
        std::string LeaderboardId;
        int32_t LeaderboardVersion = 0;  // the newest
    };
    struct Scores {
        TournamentServiceHandler::Tournament Tournament;
        std::vector<PlayerLeaderboardScore> Players;  // the best first
    };

    // The cooldowns are seconds, and the function names the set of divisions in which the player is to compete.
    TournamentServiceHandler(const Tarvik::IJsonSerializer& serializer, float postScoreCooldown,
                             float receiveScoreCooldown, std::function<std::string()> getDivisionIdFunc,
                             std::string tournamentTemplateName);

    bool IsUpdateScoresInProgress() const { return _updatePromise.has_value(); }
    bool IsJoinDivisionRequestInProgress() const { return _joinDivisionPromise.has_value(); }
    bool IsPostScoresRequestInProgress() const { return _postScoresPromise.has_value(); }
    bool CanPassUpdateScoresCooldown() const { return Now() > _nextUpdateTime; }
    bool CanPassPostCooldown() const { return Now() > _nextPostTime; }
    bool CanPassJoinDivisionCooldown() const { return Now() > _nextJoinDivisionAttemptTime; }
    void ResetPostScoreCooldown() { _nextPostTime = 0; }
    void ForceUpdateInfo();               // all three may be asked for at once
    void IncreaseJoinDivisionCooldown();  // there may be no tournament for a while

    // The player joins a division when they are in none.
    Engine::Promise<Division> ReceiveDivisionLeaderboardId();
    // Whoever hears of the scores does so before the tournament's pending score is taken off.
    Engine::Promise<Scores> PostScores(const Tournament& tournament);
    Engine::Promise<Scores> UpdateDivisionScores(const Tournament& tournament);

private:
    template <class T>
    using Mark = std::optional<Engine::Promise<T>> TournamentServiceHandler::*;

    static double Now();  // real seconds since the start
    // Tells the caller how it ends, does the rest, with the failure or none, and ends the mark.
    template <class T>
    Engine::Promise<T> Begin(Mark<T> mark, const Engine::Promise<T>& answer,
                             const std::function<void(const std::exception* failure)>& afterwards);
    Engine::Promise<PlayerLeaderboard> View(const BaseTournamentWrapper& tournament,
                                            int32_t neighbours) const;
    Engine::Promise<> LookAtOwnScore(const Tournament& tournament) const;

    TournamentService _tournamentService;
    LeaderboardService _leaderboardService;
    std::string _tournamentTemplateName;
    double _nextUpdateTime = 0, _nextPostTime = 0, _nextJoinDivisionAttemptTime = 0;
    float _postScoreCooldown, _receiveScoreCooldown;
    std::function<std::string()> _getDivisionIdFunc;
    std::optional<Engine::Promise<Division>> _joinDivisionPromise;
    std::optional<Engine::Promise<Scores>> _postScoresPromise, _updatePromise;
    std::string _certainBoard;  // where the last post was answered: it has all that isn't pending
};

}  // namespace Zadodir
