#include "game/meta/events/star_tournament/LeaderboardState.h"

#include "engine/core/Text.h"
#include "game/meta/events/tournaments/PlayerInfo.h"

namespace Zadodir {

void LeaderboardState::Describe(Engine::Fields<LeaderboardState>& f) {
    f.Value("LeaderboardName", &LeaderboardState::LeaderboardName);
    f.Value("LeaderboardVersion", &LeaderboardState::LeaderboardVersion);
    f.Value("Rank", &LeaderboardState::Rank);
    f.Value("PreviousRank", &LeaderboardState::PreviousRank);
    f.Value("SavedScore", &LeaderboardState::SavedScore);
    f.Value("PendingScore", &LeaderboardState::PendingScore);
}

void LeaderboardData::Describe(Engine::Fields<LeaderboardData>& f) {
    f.Value("LeaderboardName", &LeaderboardData::LeaderboardName);
    f.Value("LeaderboardVersion", &LeaderboardData::LeaderboardVersion);
    f.Value("UpdateTime", &LeaderboardData::UpdateTime);
    f.List("Places", &LeaderboardData::Places);
}

static bool CanBe(const std::string& leaderboardName, int32_t version) {
    return !leaderboardName.empty() && version >= 0;
}

std::string LeaderboardLocalStorage::GetEntryName(const std::string& leaderboardName, int32_t version) {
    return Engine::Format("{0}_{1}", leaderboardName, version);
}

LeaderboardLocalStorage::Entry LeaderboardLocalStorage::GetLeaderboardInfo(const std::string& leaderboardName,
                                                                           int32_t version) const {
    const Entry* known =
        CanBe(leaderboardName, version) ? Leaderboards.Find(GetEntryName(leaderboardName, version)) : nullptr;
    return known ? *known : nullptr;
}

LeaderboardLocalStorage::Entry LeaderboardLocalStorage::GetOrCreateLeaderboardInfo(
    const std::string& leaderboardName, int32_t version) {
    if (!CanBe(leaderboardName, version)) return nullptr;
    Entry& entry = Leaderboards[GetEntryName(leaderboardName, version)];
    if (!entry)
        entry = std::make_shared<LeaderboardData>(
            LeaderboardData{.LeaderboardName = leaderboardName, .LeaderboardVersion = version});
    return entry;
}

void LeaderboardLocalStorage::TryClearLeaderboardData(const std::string& leaderboardName, int32_t version) {
    if (CanBe(leaderboardName, version)) Leaderboards.Erase(GetEntryName(leaderboardName, version));
}

void LeaderboardLocalStorage::Describe(Engine::Fields<LeaderboardLocalStorage>& f) {
    f.Value("Leaderboards", &LeaderboardLocalStorage::Leaderboards);
}

}  // namespace Zadodir
