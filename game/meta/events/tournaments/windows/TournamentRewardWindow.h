// The gift of a league tournament. The better the player was, the larger it is.
#pragma once

#include "game/meta/rewards/windows/BoxRewardWindow.h"

namespace Zadodir {

NAMED_ENUM(TournamentBoxType, Small = 0, Medium = 1, Big = 2, MegaBox = 3, Unknown = -1)

class TournamentRewardWindow final : public BoxRewardWindow {
public:
    // Each after Init, and before it is shown.
    void SetupGroupReward(const std::string& localeId);  // for what all have reached together
    void SetupFinalWindow(int32_t playerRank, int32_t groupReward);
    void SetupFinalReward(const std::string& localeId);

    static TournamentBoxType GetFinalIndividualRewardBoxType(int32_t rank);
    static TournamentBoxType GetGroupRewardBoxType(int32_t level);
    static GiftBoxType ConvertToBoxType(TournamentBoxType type);

    static void Describe(Engine::Fields<TournamentRewardWindow>& f) { f.Base<BoxRewardWindow>(); }

private:
    int32_t _playerRank = 0;
    int32_t _groupReward = 0;  // the level that was reached; -1 for none
};

}  // namespace Zadodir
