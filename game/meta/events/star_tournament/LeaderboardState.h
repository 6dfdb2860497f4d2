// A leaderboard that all players share: this player's place, and the players who were loaded last.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Type.h"

namespace Zadodir {

struct PlayerInfo;

// Saved with the player's progress.
struct LeaderboardState {
    std::string LeaderboardName;
    int32_t LeaderboardVersion = -1;     // the version on which the player competes; -1 until it is known
    int32_t Rank = 0, PreviousRank = 0;  // the rank as loaded last, and as the player saw it last; 0: none
    int32_t SavedScore = 0;              // the score on the board, as far as is known
    int32_t PendingScore = 0;            // points won that may not be on the board yet

    static void Describe(Engine::Fields<LeaderboardState>& f);
};

// The board's players as they were loaded last. Only saved on the device.
struct LeaderboardData {
    std::string LeaderboardName;
    int32_t LeaderboardVersion = -1;
    Engine::DateTime UpdateTime;
    std::vector<std::shared_ptr<PlayerInfo>> Places;

    static void Describe(Engine::Fields<LeaderboardData>& f);
};

struct LeaderboardLocalStorage {
    using Entry = std::shared_ptr<LeaderboardData>;
    Engine::OrderedMap<std::string, Entry> Leaderboards;

    static std::string GetEntryName(const std::string& leaderboardName, int32_t version);
    Entry GetLeaderboardInfo(const std::string& leaderboardName, int32_t version) const;
    // Returns null for an empty name or a negative version.
    Entry GetOrCreateLeaderboardInfo(const std::string& leaderboardName, int32_t version);
    void TryClearLeaderboardData(const std::string& leaderboardName, int32_t version);

    static void Describe(Engine::Fields<LeaderboardLocalStorage>& f);
};

}  // namespace Zadodir
