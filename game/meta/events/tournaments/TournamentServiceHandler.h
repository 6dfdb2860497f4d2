// Sends the requests of a tournament to the cloud: joins a division, posts points and loads scores. The
// caller must check that no request of the same kind is in progress.
//
// Points may have arrived although their post wasn't answered, so the next post first reads the player's
// score from the leaderboard.
#pragma once

#include <functional>

#include "game/cloud/boards/LeaderboardService.h"
#include "game/cloud/boards/TournamentService.h"

namespace Zadodir {

class BaseTournamentWrapper;

class TournamentServiceHandler final : public Engine::Referable {
public:
    static constexpr float LongestWait = 30;  // seconds

    // Shared, because the caller may replace the tournament while a request runs.
    using Tournament = std::shared_ptr<BaseTournamentWrapper>;
    struct Division {
        std::string LeaderboardId;
        int32_t LeaderboardVersion = 0;  // the newest version
    };
    struct Scores {
        TournamentServiceHandler::Tournament Tournament;
        std::vector<PlayerLeaderboardScore> Players;  // the best first
    };

    // Cooldowns are in seconds. `getDivisionIdFunc` returns the id of the set of divisions in which the
    // player competes.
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
    void ForceUpdateInfo();
    void IncreaseJoinDivisionCooldown();  // called when the cloud has no tournament to join

    // Joins a division if the player isn't in one yet.
    Engine::Promise<Division> ReceiveDivisionLeaderboardId();
    // The promise is resolved before the posted points are subtracted from the pending score.
    Engine::Promise<Scores> PostScores(const Tournament& tournament);
    Engine::Promise<Scores> UpdateDivisionScores(const Tournament& tournament);

private:
    template <class T>
    using Mark = std::optional<Engine::Promise<T>> TournamentServiceHandler::*;

    static double Now();  // real seconds since the game's start
    // Stores a promise in `mark` while the request runs. After the answer or a failure, resolves or rejects
    // the promise, calls `afterwards` with the failure or null, and clears `mark`.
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
    // The leaderboard of the last post if that succeeded, else empty.
    std::string _certainBoard;
};

}  // namespace Zadodir
