/*
 * Replaces the running game's tournament managers with ones that answer from invented data. Begin
 * first swaps the manager, then builds a division of players and keeps it together with the rank,
 * and last lets the icon run Init again, so that Init already meets the new manager and its
 * players. Lookups of the local player search that same division by rank, and rewards are worked
 * out at each call.
 */
#include "game/tools/ShownTournament.h"

#include "game/core/state/GameState.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/events/star_tournament/StarTournamentUI.h"
#include "game/meta/events/tournaments/hud/TournamentUI.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

// Places run from 1 to competitors, and points fall by 13 per place: with 10 competitors the first
// has 130 and the last 13. The local player sits at the smaller of playerRank and competitors but
// keeps playerRank as Rank, so rank 50 among 10 gives the ranks 1 to 9 and then 50. With no
// competitors the division stays empty.
std::shared_ptr<TournamentDivision> MadeUpDivision(int32_t competitors, int32_t playerRank) {
    static constexpr const char* Names[] = {
        "Anna",  "<b>Bo</b>", "Chef Olivier", "Dörte", "Emil",
        "Фёдор", "小龙",      "Hannah & Ida", "Ivo",   "Johanna Magdalena K."};
    static constexpr const char* Faces[] = {"benvik", "rosa", "ilsa", "torvin", "pia", "cat", "fox", "panda"};
    auto division = std::make_shared<TournamentDivision>();
    division->DivisionId = "shown";
    const auto account = AuthManager::Instance();
    for (int32_t place = 1; place <= competitors; ++place) {
        PlayerInfo player;
        const bool isSelf = place == std::min(playerRank, competitors);
        // Without an account the local player gets a numbered id like the others.
        player.BrainCloudId = isSelf && account ? account->UserId() : "player" + std::to_string(place);
        player.DisplayName = isSelf ? "Mila" : Names[place % 10];
        player.Appearance.Avatar.Name = isSelf ? "mirvette" : Faces[place % 8];
        player.Appearance.Frame = VanityItemId::DefaultFrame;
        player.Scores = (competitors - place + 1) * 13;
        player.Rank = isSelf ? playerRank : place;
        player.CrownLevel = place % 6 - 2;
        division->Add(std::move(player));
    }
    return division;
}

// Compares the Rank field instead of indexing, since the last player's rank may lie beyond the
// length of the list. Returns null without a division or when nobody has that rank.
static std::shared_ptr<const PlayerInfo> PlayerAt(const TournamentDivision* division, int32_t rank) {
    if (!division) return nullptr;
    const auto found =
        std::ranges::find(division->Places, rank, [](const auto& player) { return player->Rank; });
    return found == division->Places.end() ? nullptr : *found;
}

// Removes the present manager first, then hands ownership of the new one to the resolver, so the
// returned reference must not outlive it there.
template <class TManager, class TShown>
static TShown& StandIn() {
    ManagerResolver& managers = GameState::Instance().ManagerResolver();
    managers.RemoveManager<TManager>();
    return managers.AddManager(std::make_unique<TShown>(), nullptr);
}
template <class TIcon>
static void RefreshIcon() {
    if (const Engine::Ref<TIcon> icon = UiManager::FindUi<TIcon>()) icon->Init();
}

// ---- The league

ShownTournament& ShownTournament::Begin(int32_t competitors, int32_t rank) {
    auto& shown = StandIn<TournamentsManager, ShownTournament>();
    shown._division = MadeUpDivision(competitors, shown._rank = rank);
    RefreshIcon<TournamentUI>();
    return shown;
}

std::shared_ptr<const PlayerInfo> ShownTournament::CreateLocalPlayerInfo(int32_t rank) const {
    return PlayerAt(_division.get(), rank);
}

ShownTournament::Rewards ShownTournament::GetEntryReward() const {
    return {{"Soft", RewardItemType::Currency, 150}, {"Waiter", RewardItemType::Booster, 2}};
}
ShownTournament::Rewards ShownTournament::GetIndividualRewardAtRank(int32_t rank) const {
    // Rank 1 earns 30 and rank 10 earns 3; the formula would reach zero at 11, where this check
    // already returns nothing.
    if (rank < 1 || rank > 10) return {};
    return {{"Hard", RewardItemType::Currency, 33 - 3 * rank}, {"", RewardItemType::EndlessEnergy, 30}};
}
ShownTournament::Rewards ShownTournament::GetGroupRewardByLevel(int32_t level) const {
    return {{"Soft", RewardItemType::Currency, 200 * (level + 1)}};
}

// ---- The star tournament

ShownStarTournament& ShownStarTournament::Begin(int32_t competitors, int32_t rank) {
    auto& shown = StandIn<StarTournamentManager, ShownStarTournament>();
    shown._division = MadeUpDivision(competitors, shown._rank = rank);
    RefreshIcon<StarTournamentUI>();
    return shown;
}

Engine::Promise<ShownStarTournament::Icon> ShownStarTournament::GetRestaurantOfTheWeekSprite() {
    Engine::Promise<Icon> answer;
    // The promise is resolved before it is returned, so callers have no load to wait for.
    answer.Resolve(Engine::Assets::Current().Find<Engine::Sprite>("goal-SandTerrace"));
    return answer;
}

ShownStarTournament::Player ShownStarTournament::CreateLocalPlayerInfoForLeaderboard(int32_t rank) const {
    return PlayerAt(_division.get(), rank);
}
ShownStarTournament::Player ShownStarTournament::CreateLocalPlayerInfoForSubTournament(int32_t rank) const {
    return PlayerAt(_division.get(), rank);
}

ShownStarTournament::Rewards ShownStarTournament::GetGlobalRewardAtRank(int32_t rank) const {
    return GetSubTournamentRewardAtRank(rank);
}
ShownStarTournament::Rewards ShownStarTournament::GetSubTournamentRewardAtRank(int32_t rank) const {
    if (rank < 1 || rank > 10) return {};
    return {{"Hard", RewardItemType::Currency, 33 - 3 * rank}};
}
ShownStarTournament::Rewards ShownStarTournament::GetPromoRewards() const {
    return {{"Default;astronaut", RewardItemType::Avatar, 1},
            {"Default;tournament_1", RewardItemType::AvatarFrame, 1}};
}

}  // namespace Zadodir
