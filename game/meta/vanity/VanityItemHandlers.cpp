#include "game/meta/vanity/VanityItemHandlers.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/vanity/VanityItemsController.h"

namespace Zadodir {

using Tarvik::Log;

template <class T>
static std::unique_ptr<BaseVanityItemHandler> Make(VanityItemsController& looks) {
    return std::make_unique<T>(looks);
}

std::unique_ptr<BaseVanityItemHandler> BaseVanityItemHandler::TryCreate(const VanityUnlockItem& item,
                                                                        VanityItemsController& looks) {
    static const std::map<std::string, std::unique_ptr<BaseVanityItemHandler> (*)(VanityItemsController&)>
        kinds{{"tournament", Make<TournamentFramesHandler>},
              {"star_tournament_global", Make<StarTournamentVanityItemsHandler>}};
    if (item.UnlockConditionType != UnlockCondition::Event) return nullptr;
    if (item.ConditionValue.empty()) {
        Log::TraceError(
            GameLogTag::Behaviour,
            "VanityItemHandlersHolder.CreateHandler(): event VanityItem has empty conditionValue!");
        return nullptr;
    }
    auto kind = kinds.find(Engine::ToLower(item.ConditionValue));
    if (kind != kinds.end()) return kind->second(looks);
    Log::TraceErrorFormat(GameLogTag::Behaviour,
                          "VanityItemHandlersHolder.CreateHandler(): event VanityItems with conditionValue = "
                          "\"{0}\" are not supported",
                          item.ConditionValue);
    return nullptr;
}

void BaseVanityItemHandler::Init(const VanityItemId& item) {
    Item = item;
    SetActive(Looks.IsItemUnlocked(item));
}

// ---- The league tournament ---------------------------------------------------------------------------

static TournamentsController& Tournaments(const VanityItemsController& looks) {
    return looks.Owner().Get<TournamentsController>();
}

std::string TournamentFramesHandler::UnlockedItemDescription() const {
    return LocaleController::TranslateFormat("Windows.VanityItemsWindow.TournamentEventUnlocked", _itemRank);
}

void TournamentFramesHandler::Init(const VanityItemId& item) {
    const std::string_view name = item.Name;
    if (name.size() > ItemNamePrefix.size()) Engine::TryParse(name.substr(ItemNamePrefix.size()), _itemRank);
    if (_itemRank == 0) {
        Item = item;
        return Log::TraceErrorFormat(GameLogTag::Behaviour,
                                     "TournamentVanityItemsHandler.Init(): item {0} is not from tournament!",
                                     item.ToString());
    }
    BaseVanityItemHandler::Init(item);
    if (Tournaments(Looks).VanityRank() == _itemRank) Looks.UnlockItem(item, Source());
}

void TournamentFramesHandler::SetActive(bool active) {
    auto& changes = Tournaments(Looks).OnEventStateChanged;
    changes.Unsubscribe(this, &TournamentFramesHandler::OnEventStateChanged);
    if (active && _itemRank != 0) changes.Subscribe(this, &TournamentFramesHandler::OnEventStateChanged);
}

void TournamentFramesHandler::OnEventStateChanged(TournamentStateEnum) {
    const TournamentsController& tournaments = Tournaments(Looks);
    if (!tournaments.IsEventActive() && tournaments.VanityRank() != _itemRank) Looks.LockItem(Item);
}

// ---- The star tournament -----------------------------------------------------------------------------

std::string StarTournamentVanityItemsHandler::UnlockedItemDescription() const {
    const int32_t rank = Looks.Owner().Get<StarTournamentController>().GetLastTournamentRank();
    return rank == 0 ? ""
                     : LocaleController::TranslateFormat(
                           "Windows.VanityItemsWindow.StarTournamentEventUnlocked", rank);
}

}  // namespace Zadodir
