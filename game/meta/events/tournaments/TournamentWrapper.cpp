#include "game/meta/events/tournaments/TournamentWrapper.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "game/core/state/GameState.h"
#include "game/meta/vanity/VanityItemsController.h"

namespace Zadodir {

static constexpr const char* NameStart[] = {"Super",     "Awesome", "Brilliant", "Spooky",   "Revolutionary",
                                            "Essential", "Corrupt", "Pure",      "Innocent", "Guilty"};
static constexpr const char* NameEnd[] = {"Whisk",  "Ladle",  "Pickle", "Muffin",
                                          "Radish", "Teapot", "Noodle", "Biscuit"};

DebugTournamentWrapper::DebugTournamentWrapper(std::shared_ptr<TournamentState> state,
                                               std::shared_ptr<const TournamentEventInfo> info,
                                               std::shared_ptr<TournamentLocalStorage> localState)
    : TournamentWrapper(std::move(state), std::move(info), std::move(localState)) {
    for (auto& [id, division] : LocalState->Divisions) PseudoUpdateDivision(*division);
}

BaseTournamentWrapper::Division DebugTournamentWrapper::GetOrCreateDivisionInfo() {
    Division& division = LocalState->Divisions[FakeDivisionId()];
    if (!division) division = GenerateFakeDivision();
    const TournamentDivision::Player player = division->Find(PlayerId());
    if (player && player->Scores != LocalScore()) {
        player->Scores = LocalScore();
        PseudoUpdateDivision(*division);
        State->Rank = player->Rank;
    }
    return division;
}

void DebugTournamentWrapper::PseudoUpdateDivision(TournamentDivision& division) {
    std::ranges::stable_sort(division.Places, PlayerScoresComparer());
    int32_t rank = 0;
    for (const TournamentDivision::Player& player : division.Places) {
        player->Rank = ++rank;
        player->VanityRank = rank <= 3 ? rank : 0;
    }
}

BaseTournamentWrapper::Division DebugTournamentWrapper::GenerateFakeDivision() const {
    Engine::Console::Log("[DEBUG] Generate fake players!");
    auto division = std::make_shared<TournamentDivision>();
    division->DivisionId = FakeDivisionId();
    for (int32_t i = 0; i < 5; ++i) division->Add(GenerateFakeCompetitor(i, 90 - 10 * i));
    division->Add({.DisplayName = "the real player",
                   .BrainCloudId = PlayerId(),
                   .Appearance = PlayerAppearanceInfo::FromString("Default;default;;Default;empty"),
                   .Rank = 6,
                   .VanityRank = 0});
    return division;
}

PlayerInfo DebugTournamentWrapper::GenerateFakeCompetitor(int32_t index, int32_t score) {
    const auto end =
        std::min<size_t>(static_cast<size_t>(index) / std::size(NameStart), std::size(NameEnd) - 1);
    const std::string name =
        Engine::Format("{0} {1}", NameStart[static_cast<size_t>(index) % std::size(NameStart)], NameEnd[end]);
    const auto& looks = GameState::Instance().Get<VanityItemsController>();
    const auto avatars = looks.GetAllAvatarsInfo(true), frames = looks.GetAllFramesInfo();
    auto appearance = PlayerAppearanceInfo::FromString("Default;benvik;;Default;empty");
    if (!avatars.empty())
        appearance.Avatar = avatars[static_cast<size_t>(index) % avatars.size()]->VanityItemId();
    if (!frames.empty())
        appearance.Frame = frames[static_cast<size_t>(index) % frames.size()]->VanityItemId();
    return {.DisplayName = name,
            .BrainCloudId = Engine::Format("fakeid_{0}", index),
            .Appearance = appearance,
            .Scores = score,
            .Rank = index + 1,
            .VanityRank = 0,
            .ClanName = name};
}

void DebugTournamentWrapper::Cheat_GenerateFakeCompetitor() {
    const Division division = LocalState->GetDivisionInfo(FakeDivisionId());
    if (!division || division->Places.empty()) return;
    const auto index = static_cast<int32_t>(division->Places.size()) - 1;
    division->Add(GenerateFakeCompetitor(index, division->Places.front()->Scores + 1));
    PseudoUpdateDivision(*division);
    SavePlayerRank();
}

}  // namespace Zadodir
