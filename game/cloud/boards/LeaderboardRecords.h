// The cloud's records of leaderboards. Times are in milliseconds; points in time count from 1970.
#pragma once

#include "game/cloud/groups/GroupRecords.h"

namespace Zadodir {

// The values of these three enums are sent as text through Engine::EnumName, so renaming one
// changes what the cloud receives.
NAMED_ENUM(SortOrder, HIGH_TO_LOW, LOW_TO_HIGH)
// How a posted score is combined with the earlier one.
NAMED_ENUM(LeaderboardType, HIGH_VALUE, CUMULATIVE, LAST_VALUE, LOW_VALUE)
// How often a leaderboard starts a new version.
NAMED_ENUM(RotationType, NEVER, DAILY, WEEKLY, MONTHLY, YEARLY)

struct PlayerLeaderboardScore {
    std::string playerId, name;
    std::string pictureUrl;  // not a URL, but the player's appearance as text
    // Times need 64 bits: a signed 32-bit count of milliseconds ends at 2,147,483,647, less than
    // 25 days after the start of 1970.
    int64_t score = 0, createdAt = 0, updatedAt = 0;
    int32_t index = 0;               // the position among the returned entries, from 0
    int32_t rank = 0;                // the rank on the whole leaderboard
    // This stays raw Json instead of a typed record, so the poster is free to choose its shape,
    // and the reader has to check it.
    Engine::Json data;               // posted together with the score
    Engine::Json summaryFriendData;  // written by that player's game, so it may be invalid

    // Each line ties a JSON key to a member. The key has to match the cloud's spelling, and a
    // member without a line here isn't filled from a reply.
    static void Describe(Engine::Fields<PlayerLeaderboardScore>& f) {
        f.Value("playerId", &PlayerLeaderboardScore::playerId);
        f.Value("pictureUrl", &PlayerLeaderboardScore::pictureUrl);
        f.Value("score", &PlayerLeaderboardScore::score);
        f.Value("createdAt", &PlayerLeaderboardScore::createdAt);
        f.Value("updatedAt", &PlayerLeaderboardScore::updatedAt);
        f.Value("index", &PlayerLeaderboardScore::index);
        f.Value("rank", &PlayerLeaderboardScore::rank);
        f.Value("name", &PlayerLeaderboardScore::name);
        f.Value("data", &PlayerLeaderboardScore::data);
        f.Value("summaryFriendData", &PlayerLeaderboardScore::summaryFriendData);
    }
};

// An entry on a leaderboard of friends or of a group's members. `score` and the times are absent for players
// without a score.
struct PlayerSocialLeaderboardScore {
    std::string playerId, name;
    // The optionals distinguish a player without a score from one whose score is 0, so check them
    // before sorting or showing the values.
    std::optional<int64_t> score, createdAt, updatedAt;

    static void Describe(Engine::Fields<PlayerSocialLeaderboardScore>& f) {
        f.Value("playerId", &PlayerSocialLeaderboardScore::playerId);
        f.Value("score", &PlayerSocialLeaderboardScore::score);
        f.Value("createdAt", &PlayerSocialLeaderboardScore::createdAt);
        f.Value("updatedAt", &PlayerSocialLeaderboardScore::updatedAt);
        f.Value("name", &PlayerSocialLeaderboardScore::name);
    }
};

// Holds the keys that the player, social and group leaderboards share. The derived records add
// their own list of entries, since the type of the entries and the key of the list vary.
struct Leaderboard {
    std::string entryType, leaderboardId;
    bool moreBefore = false, moreAfter = false;
    // A wait of 25 days is 2,160,000,000 ms, which already exceeds a signed 32-bit integer.
    int64_t timeBeforeReset = 0, server_time = 0;

    static void Describe(Engine::Fields<Leaderboard>& f) {
        f.Value("entryType", &Leaderboard::entryType);
        f.Value("leaderboardId", &Leaderboard::leaderboardId);
        f.Value("moreBefore", &Leaderboard::moreBefore);
        f.Value("moreAfter", &Leaderboard::moreAfter);
        f.Value("timeBeforeReset", &Leaderboard::timeBeforeReset);
        f.Value("server_time", &Leaderboard::server_time);
    }
};

struct PlayerLeaderboard : Leaderboard {
    std::vector<PlayerLeaderboardScore> leaderboard;
    int32_t versionId = 0;

    static void Describe(Engine::Fields<PlayerLeaderboard>& f) {
        // Base takes no key, because the shared values lie in the same JSON object as the list and
        // not in a nested one. Without this call they would keep their defaults.
        f.Base<Leaderboard>();
        f.List("leaderboard", &PlayerLeaderboard::leaderboard);
        f.Value("versionId", &PlayerLeaderboard::versionId);
    }
};

struct SocialLeaderboard : Leaderboard {
    std::vector<PlayerSocialLeaderboardScore> social_leaderboard;

    static void Describe(Engine::Fields<SocialLeaderboard>& f) {
        f.Base<Leaderboard>();
        // The list has its own key here; the other three leaderboard records read theirs from
        // "leaderboard".
        f.List("social_leaderboard", &SocialLeaderboard::social_leaderboard);
    }
};

// ---- Leaderboards of groups

struct GroupLeaderboardScore {
    std::string groupId, groupName;
    int64_t score = 0, createdAt = 0, updatedAt = 0;
    int32_t index = 0, rank = 0;
    // The summary of a group is read into a typed record, unlike the summaryFriendData of a
    // player, which stays raw Json.
    CustomGroupSummary groupSummaryData;

    static void Describe(Engine::Fields<GroupLeaderboardScore>& f) {
        f.Value("groupId", &GroupLeaderboardScore::groupId);
        f.Value("score", &GroupLeaderboardScore::score);
        f.Value("createdAt", &GroupLeaderboardScore::createdAt);
        f.Value("updatedAt", &GroupLeaderboardScore::updatedAt);
        f.Value("index", &GroupLeaderboardScore::index);
        f.Value("rank", &GroupLeaderboardScore::rank);
        f.Value("groupName", &GroupLeaderboardScore::groupName);
        f.Value("groupSummaryData", &GroupLeaderboardScore::groupSummaryData);
    }
};
// The entries are whole groups. Unlike PlayerLeaderboard, this record doesn't read a versionId, so
// a caller who needs the version must remember which one was requested.
struct GroupLeaderboard : Leaderboard {
    std::vector<GroupLeaderboardScore> leaderboard;

    static void Describe(Engine::Fields<GroupLeaderboard>& f) {
        f.Base<Leaderboard>();
        f.List("leaderboard", &GroupLeaderboard::leaderboard);
    }
};
// The ranking of a group's members.
struct GroupSocialLeaderboard : Leaderboard {
    // Members are described by the same entry type as friends, so those without a score have an
    // empty `score` here too.
    std::vector<PlayerSocialLeaderboardScore> leaderboard;

    static void Describe(Engine::Fields<GroupSocialLeaderboard>& f) {
        f.Base<Leaderboard>();
        f.List("leaderboard", &GroupSocialLeaderboard::leaderboard);
    }
};

// ---- Versions, and the answer to `RemovePlayerScore`

struct LeaderboardVersion {
    // The versionId is the number that the methods of LeaderboardService take as their `version`.
    int32_t versionId = 0, numDaysToRotate = 0;
    int64_t startingAt = 0, endingAt = 0;
    // This is text rather than a RotationType, so a name that the enum lacks is kept as it came.
    // Compare it with Engine::EnumName(RotationType::DAILY) and the like.
    std::string rotationType;

    static void Describe(Engine::Fields<LeaderboardVersion>& f) {
        f.Value("versionId", &LeaderboardVersion::versionId);
        f.Value("numDaysToRotate", &LeaderboardVersion::numDaysToRotate);
        f.Value("startingAt", &LeaderboardVersion::startingAt);
        f.Value("endingAt", &LeaderboardVersion::endingAt);
        f.Value("rotationType", &LeaderboardVersion::rotationType);
    }
};

struct LeaderboardVersions {
    // The types are kept as text here as well, for the same reason as in LeaderboardVersion.
    std::string entryType, rotationType, leaderboardType, leaderboardId;
    int32_t numDaysToRotate = 0, retainedCount = 0;
    std::vector<LeaderboardVersion> versions;

    static void Describe(Engine::Fields<LeaderboardVersions>& f) {
        f.Value("entryType", &LeaderboardVersions::entryType);
        f.Value("numDaysToRotate", &LeaderboardVersions::numDaysToRotate);
        f.Value("rotationType", &LeaderboardVersions::rotationType);
        f.Value("leaderboardType", &LeaderboardVersions::leaderboardType);
        f.Value("leaderboardId", &LeaderboardVersions::leaderboardId);
        f.Value("retainedCount", &LeaderboardVersions::retainedCount);
        f.List("versions", &LeaderboardVersions::versions);
    }
};

struct RemovePlayerScoreResponse {
    int32_t numScoresRemoved = 0;

    static void Describe(Engine::Fields<RemovePlayerScoreResponse>& f) {
        f.Value("numScoresRemoved", &RemovePlayerScoreResponse::numScoresRemoved);
    }
};

}  // namespace Zadodir
