#include "game/meta/events/tournaments/windows/TournamentRewardWindow.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

using enum TournamentBoxType;

TournamentBoxType TournamentRewardWindow::GetFinalIndividualRewardBoxType(int32_t rank) {
    return rank < 1 || rank > 5 ? Unknown : rank <= 2 ? Big : Medium;
}
TournamentBoxType TournamentRewardWindow::GetGroupRewardBoxType(int32_t level) {
    return level >= 0 && level <= 3 ? static_cast<TournamentBoxType>(level) : Unknown;
}
GiftBoxType TournamentRewardWindow::ConvertToBoxType(TournamentBoxType type) {
    if (type == Medium) return GiftBoxType::Medium;
    return type == Unknown || type == Small ? GiftBoxType::Small : GiftBoxType::Big;
}

// The reward must have been claimed before.
void TournamentRewardWindow::SetupGroupReward(const std::string& localeId) {
    const auto tournament = TournamentsManager::Instance();
    const int32_t level = tournament ? tournament->ClaimedGroupReward() : -1;
    Setup(localeId, ConvertToBoxType(GetGroupRewardBoxType(level)));
}

void TournamentRewardWindow::SetupFinalWindow(int32_t playerRank, int32_t groupReward) {
    _playerRank = playerRank;
    _groupReward = groupReward;
}

void TournamentRewardWindow::SetupFinalReward(const std::string& localeId) {
    const TournamentBoxType ofGroup = GetGroupRewardBoxType(_groupReward);
    if (ofGroup != Unknown) Engine::Console::Log(Engine::Format("Final group reward: {0}", _groupReward));
    Setup(localeId, ConvertToBoxType(std::max(GetFinalIndividualRewardBoxType(_playerRank), ofGroup)));
}

}  // namespace Zadodir
