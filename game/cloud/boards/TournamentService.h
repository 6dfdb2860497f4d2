// Tournaments in the cloud. The players are divided into small groups, the divisions, each with its own
// leaderboard.
#pragma once

#include "engine/core/DateTime.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/boards/LeaderboardRecords.h"

namespace Zadodir {

// The divisions in which the player is. `Divisions` has the ids of their leaderboards, by the id of the set
// that a division belongs to.
struct GetMyDivisionsResult {
    using Divisions = Engine::OrderedMap<std::string, std::vector<std::string>>;
    Divisions ACTIVE, PENDING, CLAIMABLE, COMPLETE;

    static void Describe(Engine::Fields<GetMyDivisionsResult>& f) {
        f.Value("ACTIVE", &GetMyDivisionsResult::ACTIVE);
        f.Value("PENDING", &GetMyDivisionsResult::PENDING);
        f.Value("CLAIMABLE", &GetMyDivisionsResult::CLAIMABLE);
        f.Value("COMPLETE", &GetMyDivisionsResult::COMPLETE);
    }
};

struct JoinDivisionResult {
    std::string leaderboardId;

    static void Describe(Engine::Fields<JoinDivisionResult>& f) {
        f.Value("leaderboardId", &JoinDivisionResult::leaderboardId);
    }
};

struct PostScoresWithResult {
    std::vector<PlayerLeaderboardScore> scores;

    static void Describe(Engine::Fields<PostScoresWithResult>& f) {
        f.List("scores", &PostScoresWithResult::scores);
    }
};

class TournamentService final {
public:
    static constexpr int32_t Everybody = INT32_MAX;

    explicit TournamentService(const Tarvik::IJsonSerializer& serializer) : _api(serializer) {}

    Engine::Promise<GetMyDivisionsResult> GetMyDivisions() const;
    // Resolves with the id of the division's leaderboard.
    Engine::Promise<std::string> JoinDivision(const std::string& divisionSetId,
                                              const std::string& tournamentTemplate,
                                              int32_t initialScore) const;

    // `time` is when the score was won, which must be during the tournament.
    Engine::Promise<> PostTournamentScore(const std::string& leaderboardId, int32_t score,
                                          Engine::DateTime time) const;
    // Resolves with the player's score and those around it. `additionalData`, an object, is stored with the
    // score.
    Engine::Promise<PostScoresWithResult> PostTournamentScoreWithResults(
        const std::string& leaderboardId, int32_t score, Engine::DateTime time, SortOrder sortOrder,
        int32_t beforeCount, int32_t afterCount, const Engine::Json& additionalData = {}) const;
    Engine::Promise<PostScoresWithResult> PostTournamentScoreWithResults(
        const std::string& leaderboardId, int32_t score, Engine::DateTime time, SortOrder sortOrder,
        const Engine::Json& additionalData = {}) const {
        return PostTournamentScoreWithResults(leaderboardId, score, time, sortOrder, Everybody, Everybody,
                                              additionalData);
    }

private:
    ApiCallRunner _api;
};

}  // namespace Zadodir
