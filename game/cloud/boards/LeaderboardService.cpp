/*
 * Builds the argument lists of leaderboard calls and posts scores. Page and View supply the range
 * or the neighbours for the reads in the header, and On adds the leaderboard's id to reads and
 * posts alike. Both forms of PostScoreToDynamicLeaderboard end in Post, which adds the score and
 * makes the call.
 */
#include "game/cloud/boards/LeaderboardService.h"

#include "framework/utils/TimeDelta.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Promise;

LeaderboardService::Arguments LeaderboardService::Page(int32_t startIndex, int32_t endIndex,
                                                       SortOrder sortOrder) {
    return {{"startIndex", startIndex}, {"endIndex", endIndex}, {"sort", Engine::EnumName(sortOrder)}};
}
LeaderboardService::Arguments LeaderboardService::View(int32_t beforeCount, int32_t afterCount,
                                                       SortOrder sortOrder) {
    return {{"beforeCount", beforeCount}, {"afterCount", afterCount}, {"sort", Engine::EnumName(sortOrder)}};
}
// The list is taken by value, so the id is added to a copy and the caller's list stays unchanged.
LeaderboardService::Arguments LeaderboardService::On(const std::string& leaderboardId, Arguments arguments) {
    arguments.push_back({"leaderboardId", leaderboardId});
    return arguments;
}

Promise<> LeaderboardService::Post(const std::string& operation, const std::string& leaderboardId,
                                   int64_t score, Arguments arguments) const {
    arguments.push_back({"score", score});
    return _api.Call(Service, operation, On(leaderboardId, arguments));
}

// The leaderboard's settings are sent with each post and not just with the first. The cloud
// expects the reset time as Unix milliseconds, hence the conversion.
Promise<> LeaderboardService::PostScoreToDynamicLeaderboard(const std::string& leaderboardId, int64_t score,
                                                            LeaderboardType leaderboardType,
                                                            RotationType rotationType,
                                                            DateTime rotationResetUtc,
                                                            int32_t retainedCount) const {
    return Post("PostScoreToDynamicLeaderboardUTC", leaderboardId, score,
                {{"leaderboardType", Engine::EnumName(leaderboardType)},
                 {"rotationType", Engine::EnumName(rotationType)},
                 {"rotationReset", Tarvik::TimeUtils::ConvertToUnixMsTimestamp(rotationResetUtc)},
                 {"retainedCount", retainedCount}});
}

Promise<> LeaderboardService::PostScoreToDynamicLeaderboard(const std::string& leaderboardId,
                                                            int64_t score) const {
    // The call needs a reset time even for NEVER, so it gets the last tick of the year 9999.
    // Adding a full day instead of one tick less would reach 1 January 10000.
    const DateTime endOfTime = DateTime({.Year = 9999, .Month = 12, .Day = 31}) + (Engine::TicksPerDay - 1);
    return PostScoreToDynamicLeaderboard(leaderboardId, score, LeaderboardType::HIGH_VALUE,
                                         RotationType::NEVER, endOfTime, 1);
}

}  // namespace Zadodir
