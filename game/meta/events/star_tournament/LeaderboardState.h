// What is kept of the player's place on a board that all players share.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Type.h"

namespace Zadodir {

struct PlayerInfo;

// With the player's progress.
struct LeaderboardState {
    std::string LeaderboardName;
    int32_t LeaderboardVersion = -1;     // on which the player is; -1 until the board has answered
    int32_t Rank = 0, PreviousRank = 0;  // as it stands, and as the player saw it last; 0 when it isn't known
    int32_t SavedScore = 0;              // what the board has, as far as is known
    int32_t PendingScore = 0;            // won, but not yet posted

    static void Describe(Engine::Fields<LeaderboardState>& f);
};

// On the device alone: who was there when it asked last.
struct LeaderboardData {
    std::string LeaderboardName;
    int32_t LeaderboardVersion = -1;
    Engine::DateTime UpdateTime;  // the first moment of all until then
    std::vector<std::shared_ptr<PlayerInfo>> Places;

    static void Describe(Engine::Fields<LeaderboardData>& f);
};

struct LeaderboardLocalStorage {
    using Entry = std::shared_ptr<LeaderboardData>;
    Engine::OrderedMap<std::string, Entry> Leaderboards;

    static std::string GetEntryName(const std::string& leaderboardName, int32_t version);
    // All know nothing of a board without a name, and of a version below 0.
    Entry GetLeaderboardInfo(const std::string& leaderboardName, int32_t version) const;
    Entry GetOrCreateLeaderboardInfo(const std::string& leaderboardName, int32_t version);
    void TryClearLeaderboardData(const std::string& leaderboardName, int32_t version);

    static void Describe(Engine::Fields<LeaderboardLocalStorage>& f);
};

}  // namespace Zadodir
