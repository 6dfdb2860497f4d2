// One competitor as a tournament's list shows them.
#pragma once

#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

struct PlayerLeaderboardScore;

struct PlayerInfo {
    std::string DisplayName;
    std::string BrainCloudId;  // who it is
    PlayerAppearanceInfo Appearance;
    int32_t Scores = 0;
    int32_t Rank = 0;         // 1 is the best
    int32_t CrownLevel = -1;  // -1: none
    int32_t VanityRank = -1;  // in the last tournament; 0 for none, -1 when nobody knows
    std::string ClanName;

    // As the cloud has it. What that player's game has written may be anything, so what can't be read is unknown.
    static PlayerInfo FromScore(const PlayerLeaderboardScore& score);
    static PlayerInfo CreateLocalPlayerInfo(int32_t rank, int32_t score);

    static void Describe(Engine::Fields<PlayerInfo>& f);
};

// Sorts rows with the highest score first.
struct PlayerScoresComparer {
    static int32_t Compare(const PlayerInfo* x, const PlayerInfo* y);  // 0 when one is missing
    template <class Row>
    bool operator()(const Row& x, const Row& y) const {
        return Compare(&*x, &*y) < 0;
    }
};

}  // namespace Zadodir
