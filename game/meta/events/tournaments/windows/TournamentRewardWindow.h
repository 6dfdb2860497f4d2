// The reward of a league tournament, in a box whose size depends on the rank or on the reached group
// reward.
#pragma once

#include "game/meta/rewards/windows/BoxRewardWindow.h"

namespace Zadodir {

NAMED_ENUM(TournamentBoxType, Small = 0, Medium = 1, Big = 2, MegaBox = 3, Unknown = -1)

class TournamentRewardWindow final : public BoxRewardWindow {
public:
    // Call these after `Init` and before showing the window, `SetupFinalWindow` before `SetupFinalReward`.
    void SetupGroupReward(const std::string& localeId);
    void SetupFinalWindow(int32_t playerRank, int32_t groupReward);
    void SetupFinalReward(const std::string& localeId);

    static TournamentBoxType GetFinalIndividualRewardBoxType(int32_t rank);
    static TournamentBoxType GetGroupRewardBoxType(int32_t level);
    static GiftBoxType ConvertToBoxType(TournamentBoxType type);

    static void Describe(Engine::Fields<TournamentRewardWindow>& f) { f.Base<BoxRewardWindow>(); }

private:
    int32_t _playerRank = 0;
    int32_t _groupReward = 0;  // the highest group reward in the box; -1: none
};

}  // namespace Zadodir
