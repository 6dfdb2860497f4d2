// Reads the cloud's leaderboards and posts scores. As a `version`, -1 is the current one.
#pragma once

#include "engine/core/DateTime.h"
#include "game/cloud/ScriptRunner.h"
#include "game/cloud/boards/LeaderboardRecords.h"

namespace Zadodir {

// Reads go through Get and direct posts through Post; both send the call under Service and add the
// leaderboard's id with On. Group events take another path: they run cloud scripts through
// `_scriptRunner`, so their failures follow the rules of ScriptRunner.
class LeaderboardService final {
public:
    // The default argument allows Promise<> for calls that resolve without data.
    template <class T = void>
    using Promise = Engine::Promise<T>;

    // The serializer must outlive this service, because the script runner keeps a reference to it.
    explicit LeaderboardService(const Tarvik::IJsonSerializer& serializer)
        : _api(serializer), _scriptRunner(serializer) {}

    // ---- A range of entries, which are counted from 0
    Promise<PlayerLeaderboard> GetLatestPlayerGlobalLeaderboardPage(const std::string& leaderboardId,
                                                                    int32_t startIndex, int32_t endIndex,
                                                                    SortOrder sortOrder) const {
        // Without a version the operation is sent under its plain name, GetGlobalLeaderboardPage.
        return Get<PlayerLeaderboard>(PageOperation, leaderboardId, Page(startIndex, endIndex, sortOrder));
    }
    Promise<PlayerLeaderboard> GetPlayerGlobalLeaderboardPageByVersion(const std::string& leaderboardId,
                                                                       int32_t startIndex, int32_t endIndex,
                                                                       int32_t version,
                                                                       SortOrder sortOrder) const {
        // The fourth argument selects the versioned Get, which changes the operation to
        // GetGlobalLeaderboardPageByVersion and adds the versionId.
        return Get<PlayerLeaderboard>(PageOperation, leaderboardId, Page(startIndex, endIndex, sortOrder),
                                      version);
    }

    // ---- The player's entry and those around it
    Promise<PlayerLeaderboard> GetLatestPlayerGlobalLeaderboardView(const std::string& leaderboardId,
                                                                    int32_t beforeCount, int32_t afterCount,
                                                                    SortOrder sortOrder) const {
        // The counts exclude the player: with beforeCount 2 and afterCount 3, the view spans up to
        // 2 + 1 + 3 = 6 entries.
        return Get<PlayerLeaderboard>(ViewOperation, leaderboardId, View(beforeCount, afterCount, sortOrder));
    }
    Promise<PlayerLeaderboard> GetPlayerGlobalLeaderboardViewByVersion(const std::string& leaderboardId,
                                                                       int32_t beforeCount,
                                                                       int32_t afterCount, int32_t version,
                                                                       SortOrder sortOrder) const {
        return Get<PlayerLeaderboard>(ViewOperation, leaderboardId, View(beforeCount, afterCount, sortOrder),
                                      version);
    }

    // ---- The player and all friends
    Promise<SocialLeaderboard> GetLatestSocialLeaderboard(const std::string& leaderboardId) const {
        return Get<SocialLeaderboard>("GetSocialLeaderboard", leaderboardId, {{"replaceName", false}});
    }
    Promise<SocialLeaderboard> GetSocialLeaderboardByVersion(const std::string& leaderboardId,
                                                             int32_t version) const {
        return Get<SocialLeaderboard>("GetSocialLeaderboard", leaderboardId, {{"replaceName", false}},
                                      version);
    }

    Promise<LeaderboardVersions> GetGlobalLeaderboardVersions(const std::string& leaderboardId) const {
        // The versionId of a returned element can be passed as `version` to the other methods.
        return Get<LeaderboardVersions>("GetGlobalLeaderboardVersions", leaderboardId);
    }

    // ---- The player's own score
    Promise<RemovePlayerScoreResponse> RemovePlayerScore(const std::string& leaderboardId,
                                                         int32_t version) const {
        // The version goes in as an ordinary argument on purpose. The versioned Get would change
        // the operation's name to RemovePlayerScoreByVersion.
        return Get<RemovePlayerScoreResponse>("RemovePlayerScore", leaderboardId, {{"versionId", version}});
    }
    Promise<> PostScoreToLeaderboard(const std::string& leaderboardId, int64_t score) const {
        // Unlike the dynamic forms below, this sends no settings from which a leaderboard could be
        // created, only the id and the score.
        return Post("PostScoreToLeaderboard", leaderboardId, score);
    }
    // The first post creates the leaderboard. The shorter form creates one that never resets and keeps each
    // player's best score.
    Promise<> PostScoreToDynamicLeaderboard(const std::string& leaderboardId, int64_t score,
                                            LeaderboardType leaderboardType, RotationType rotationType,
                                            Engine::DateTime rotationResetUtc, int32_t retainedCount) const;
    // This form sends the same operation as the longer one, with HIGH_VALUE, NEVER and one
    // retained version filled in.
    Promise<> PostScoreToDynamicLeaderboard(const std::string& leaderboardId, int64_t score) const;

    // ---- Groups as competitors
    Promise<GroupLeaderboard> GetLatestGroupGlobalLeaderboardPage(const std::string& leaderboardId,
                                                                  int32_t startIndex, int32_t endIndex,
                                                                  SortOrder sortOrder) const {
        // The operation is the same as for players, and only the record into which the reply is
        // read differs. The id must therefore belong to a leaderboard of groups.
        return Get<GroupLeaderboard>(PageOperation, leaderboardId, Page(startIndex, endIndex, sortOrder));
    }
    Promise<GroupLeaderboard> GetGroupGlobalLeaderboardPageAtVersion(const std::string& leaderboardId,
                                                                     int32_t startIndex, int32_t endIndex,
                                                                     int32_t version,
                                                                     SortOrder sortOrder) const {
        return Get<GroupLeaderboard>(PageOperation, leaderboardId, Page(startIndex, endIndex, sortOrder),
                                     version);
    }
    Promise<GroupLeaderboard> GetGroupLeaderboardViewByVersion(const std::string& leaderboardId,
                                                               const std::string& groupId,
                                                               int32_t beforeCount, int32_t afterCount,
                                                               int32_t version, SortOrder sortOrder) const {
        // The arguments are built from the inside out: View gives the counts and the order, Of
        // adds the group, and Get adds the version and then, through On, the leaderboard. There is
        // no separate method for the latest version, so pass -1 for it.
        return Get<GroupLeaderboard>("GetGroupLeaderboardView", leaderboardId,
                                     Of(groupId, View(beforeCount, afterCount, sortOrder)), version);
    }
    // The score has 32 bits here, although Post takes 64. A value such as 3,000,000,000 doesn't
    // fit and has to be ruled out by the caller.
    Promise<> PostScoreToGroupLeaderboard(const std::string& leaderboardId, const std::string& groupId,
                                          int32_t score) const {
        return Post("PostScoreToGroupLeaderboard", leaderboardId, score, Of(groupId));
    }

    // ---- The players of one group
    Promise<GroupSocialLeaderboard> GetLatestGroupSocialLeaderboard(const std::string& leaderboardId,
                                                                    const std::string& groupId) const {
        // The reply is read as GroupSocialLeaderboard, whose entries are players, so the group's
        // id only selects whose members are ranked.
        return Get<GroupSocialLeaderboard>("GetGroupSocialLeaderboard", leaderboardId, Of(groupId));
    }
    Promise<GroupSocialLeaderboard> GetGroupSocialLeaderboardByVersion(const std::string& leaderboardId,
                                                                       const std::string& groupId,
                                                                       int32_t version) const {
        return Get<GroupSocialLeaderboard>("GetGroupSocialLeaderboard", leaderboardId, Of(groupId), version);
    }

    // ---- Events of groups, whose scores are posted by scripts in the cloud
    Promise<PostGroupEventScoreCompetitiveResponse> PostGroupEventScoresCompetitive(
        const std::string& groupId, const std::string& eventName, int64_t score) const {
        // The script's name and the result type belong together; change them as a pair, because
        // the reply is parsed as the given type.
        return PostGroupEventScores<PostGroupEventScoreCompetitiveResponse>(
            "clanevent/PostGroupEventScores_Competitive", groupId, eventName, score);
    }
    Promise<PostGroupEventScoreCooperativeResponse> PostGroupEventScoresCooperative(
        const std::string& groupId, const std::string& eventName, int64_t score) const {
        return PostGroupEventScores<PostGroupEventScoreCooperativeResponse>(
            "clanevent/PostGroupEventScores_Cooperative", groupId, eventName, score);
    }
    // For scripts that return data. T has to be written out, since it can't be deduced from the
    // arguments. If the script succeeds with plain text or null, the promise resolves with a
    // default T.
    template <class T>
    Promise<T> PostGroupEventScores(const std::string& script, const std::string& groupId,
                                    const std::string& eventName, int64_t score) const {
        return _scriptRunner.RunDataScript<T>(script, PostGroupEventScoresRequest{groupId, eventName, score});
    }
    // A call without <T> selects this overload. It drops the script's data, but still checks the
    // status inside the response and rejects the promise if that isn't a success.
    Promise<> PostGroupEventScores(const std::string& script, const std::string& groupId,
                                   const std::string& eventName, int64_t score) const {
        return _scriptRunner.RunScript(script, PostGroupEventScoresRequest{groupId, eventName, score});
    }
    Promise<> PostGroupFinalScores(const std::string& groupId, int64_t score) const {
        return _scriptRunner.RunScript("clanevent/PostGroupFinalScores",
                                       PostGroupFinalScoresRequest{groupId, score});
    }

private:
    using Arguments = ApiCallRunner::Arguments;

    // The page and view names are shared by the reads of players and of groups. They must stay
    // without a suffix, because Get appends "ByVersion" itself.
    static constexpr const char *Service = "BrainCloudSocialLeaderboard",
                                *PageOperation = "GetGlobalLeaderboardPage",
                                *ViewOperation = "GetGlobalLeaderboardView";

    static Arguments Page(int32_t startIndex, int32_t endIndex, SortOrder sortOrder);
    static Arguments View(int32_t beforeCount, int32_t afterCount, SortOrder sortOrder);
    // Of(groupId) alone starts a new list; with a second argument it extends a copy of that list.
    // This lets it wrap the result of View.
    static Arguments Of(const std::string& groupId, Arguments arguments = {}) {
        arguments.push_back({"groupId", groupId});
        return arguments;
    }
    static Arguments On(const std::string& leaderboardId, Arguments arguments);

    // The last step of both forms of Get: it adds the leaderboard's id, makes the call and has the
    // reply read as T.
    template <class T>
    Promise<T> Get(const std::string& operation, const std::string& leaderboardId,
                   const Arguments& arguments = {}) const {
        return _api.CallForData<T>(Service, operation, On(leaderboardId, arguments));
    }
    template <class T>
    Promise<T> Get(const std::string& operation, const std::string& leaderboardId, Arguments arguments,
                   int32_t version) const {
        // The version is passed on unchanged. Even -1 gets no special treatment here, but goes to
        // the cloud under the "ByVersion" name.
        arguments.push_back({"versionId", version});
        // Three arguments select the overload above, so the call doesn't recurse. For example,
        // "GetSocialLeaderboard" is sent as "GetSocialLeaderboardByVersion".
        return Get<T>(operation + "ByVersion", leaderboardId, arguments);
    }
    // Callers put only their extra arguments into the list, such as the group's id, because Post
    // adds the score and the leaderboard's id itself.
    Promise<> Post(const std::string& operation, const std::string& leaderboardId, int64_t score,
                   Arguments arguments = {}) const;

    ApiCallRunner _api;
    ScriptRunner _scriptRunner;
};

}  // namespace Zadodir
