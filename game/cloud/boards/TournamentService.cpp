/*
 * Lists the player's divisions, joins a division and posts tournament scores. Joining resolves
 * with the id of a leaderboard, and the two posting methods take such an id to say where the score
 * belongs. Both build their common arguments with Score, so the time is converted in one place.
 */
#include "game/cloud/boards/TournamentService.h"

#include "framework/utils/TimeDelta.h"

namespace Zadodir {

using Engine::Promise;

static constexpr const char* Service = "BrainCloudTournament";

Promise<GetMyDivisionsResult> TournamentService::GetMyDivisions() const {
    return _api.CallForData<GetMyDivisionsResult>(Service, "GetMyDivisions");
}

// The template is sent under the key tournamentCode. Of the reply, callers get only the
// leaderboard's id.
Promise<std::string> TournamentService::JoinDivision(const std::string& divisionSetId,
                                                     const std::string& tournamentTemplate,
                                                     int32_t initialScore) const {
    return _api
        .CallForData<JoinDivisionResult>(Service, "JoinDivision",
                                         {{"divisionSetId", divisionSetId},
                                          {"tournamentCode", tournamentTemplate},
                                          {"initialScore", initialScore}})
        .Then([](const JoinDivisionResult& joined) { return joined.leaderboardId; });
}

static ApiCallRunner::Arguments Score(const std::string& leaderboardId, int32_t score,
                                      Engine::DateTime time) {
    return {{"leaderboardId", leaderboardId},
            {"score", score},
            {"time", Tarvik::TimeUtils::ConvertToUnixMsTimestamp(time)}};
}

Promise<> TournamentService::PostTournamentScore(const std::string& leaderboardId, int32_t score,
                                                 Engine::DateTime time) const {
    return _api.Call(Service, "PostTournamentScoreUTC", Score(leaderboardId, score, time));
}

Promise<PostScoresWithResult> TournamentService::PostTournamentScoreWithResults(
    const std::string& leaderboardId, int32_t score, Engine::DateTime time, SortOrder sortOrder,
    int32_t beforeCount, int32_t afterCount, const Engine::Json& additionalData) const {
    // The shared arguments come first, and the ones that only this call needs are appended to the
    // local list.
    ApiCallRunner::Arguments arguments = Score(leaderboardId, score, time);
    arguments.push_back({"sort", Engine::EnumName(sortOrder)});
    arguments.push_back({"beforeCount", beforeCount});
    arguments.push_back({"afterCount", afterCount});
    // The score is sent twice: a post of 50 puts 50 under both "score" and "initialScore".
    arguments.push_back({"initialScore", score});
    // The data travels as JSON text inside a string, not as a nested object. If it is null, the
    // key is left out, so the cloud doesn't receive a text that stands for null.
    if (!additionalData.IsNull()) arguments.push_back({"jsonData", additionalData.ToText()});
    return _api.CallForData<PostScoresWithResult>(Service, "PostTournamentScoreWithResultsUTC", arguments);
}

}  // namespace Zadodir
