#include "game/tools/ShownTournament.h"

#include "game/core/state/GameState.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/events/tournaments/TournamentUI.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

ShownTournament& ShownTournament::Begin(int32_t competitors, int32_t rank) {
    ManagerResolver& managers = GameState::Instance().ManagerResolver();
    managers.RemoveManager<TournamentsManager>();
    ShownTournament& shown = managers.AddManager(std::make_unique<ShownTournament>(), nullptr);
    shown.Fill(competitors, rank);
    if (const Engine::Ref<TournamentUI> icon = UiManager::FindUi<TournamentUI>()) icon->Init();
    return shown;
}

void ShownTournament::Fill(int32_t competitors, int32_t rank) {
    static constexpr const char* Names[] = {"Anna", "<b>Bo</b>", "Chef Olivier", "Dörte", "Emil",
                                            "Фёдор", "小龙", "Hannah & Ida", "Ivo", "Johanna Magdalena K."};
    static constexpr const char* Faces[] = {"benvik", "rosa", "ilsa", "torvin", "pia", "cat", "fox", "panda"};
    _rank = rank;
    _division = std::make_shared<TournamentDivision>();
    _division->DivisionId = "shown";
    const auto account = GameState::TryGetManager<AuthManager>();
    for (int32_t place = 1; place <= competitors; ++place) {
        PlayerInfo player;
        const bool isSelf = place == rank;
        player.BrainCloudId = isSelf && account ? account->UserId() : "player" + std::to_string(place);
        player.DisplayName = isSelf ? "Mila" : Names[place % 10];
        player.Appearance.Avatar.Name = isSelf ? "mirvette" : Faces[place % 8];
        player.Appearance.Frame = VanityItemId::DefaultFrame;
        player.Scores = (competitors - place + 1) * 13;
        player.Rank = place;
        player.CrownLevel = place % 6 - 2;
        _division->Add(std::move(player));
    }
}

std::shared_ptr<const PlayerInfo> ShownTournament::CreateLocalPlayerInfo(int32_t rank) const {
    const auto places = _division ? _division->Places : std::vector<TournamentDivision::Player>();
    for (const auto& player : places)
        if (player->Rank == rank) return player;
    return nullptr;
}

ShownTournament::Rewards ShownTournament::GetEntryReward() const {
    return {{"Soft", RewardItemType::Currency, 150}, {"Waiter", RewardItemType::Booster, 2}};
}
ShownTournament::Rewards ShownTournament::GetIndividualRewardAtRank(int32_t rank) const {
    if (rank < 1 || rank > 10) return {};
    return {{"Hard", RewardItemType::Currency, 33 - 3 * rank}, {"", RewardItemType::EndlessEnergy, 30}};
}
ShownTournament::Rewards ShownTournament::GetGroupRewardByLevel(int32_t level) const {
    return {{"Soft", RewardItemType::Currency, 200 * (level + 1)}};
}

// ---- Pictures

template <class T>
static Engine::Promise<T> Part(const Engine::Promise<std::shared_ptr<const TournamentResourceSetup>>& pictures,
                               T TournamentResourceSetup::*part) {
    return pictures.Then([part](const auto& setup) { return (*setup).*part; });
}

Engine::Promise<ShownTournament::View> ShownTournament::GetCustomBackground() {
    return Part(_pictures.Load(), &TournamentResourceSetup::WindowBackground);
}
Engine::Promise<ShownTournament::View> ShownTournament::GetCustomHintWindow() {
    return Part(_pictures.Load(), &TournamentResourceSetup::HintWindow);
}
Engine::Promise<ShownTournament::Icon> ShownTournament::GetTargetIcon() {
    return Part(_pictures.Load(), &TournamentResourceSetup::TargetIcon);
}
Engine::Promise<ShownTournament::Icon> ShownTournament::GetStartWindowImage() {
    return Part(_pictures.Load(), &TournamentResourceSetup::StartWindowImage);
}
Engine::Promise<ShownTournament::Icon> ShownTournament::GetTitleImage() {
    return Part(_pictures.Load(), &TournamentResourceSetup::TitleImage);
}

}  // namespace Zadodir
