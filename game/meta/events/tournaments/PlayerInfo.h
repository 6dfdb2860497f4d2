// A competitor in the list of a tournament.
#pragma once

#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

struct PlayerLeaderboardScore;

struct PlayerInfo {
    std::string DisplayName;
    std::string BrainCloudId;
    PlayerAppearanceInfo Appearance;
    int32_t Scores = 0;
    int32_t Rank = 0;         // 1 is the best
    int32_t CrownLevel = -1;  // the crown won with daily rewards; -1: none
    int32_t VanityRank = -1;  // the rank in the player's last tournament; 0: none, -1: unknown
    std::string ClanName;

    // `score.summaryFriendData` is written by the competitor's game. Its invalid values count as missing.
    static PlayerInfo FromScore(const PlayerLeaderboardScore& score);
    static PlayerInfo CreateLocalPlayerInfo(int32_t rank, int32_t score);

    static void Describe(Engine::Fields<PlayerInfo>& f);
};

// Sorts rows with the highest score first.
struct PlayerScoresComparer {
    static int32_t Compare(const PlayerInfo* x, const PlayerInfo* y);  // also 0 if one is null
    template <class Row>
    bool operator()(const Row& x, const Row& y) const {
        return Compare(&*x, &*y) < 0;
    }
};

}  // namespace Zadodir
