#include "game/core/state/StateDataComparator.h"

#include "engine/data/JsonRecord.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/state/StateData.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

static int32_t FinishedLevels(const StateData* copy) {
    const auto progress = copy ? copy->Record<ProgressControllerState>("progress") : nullptr;
    return progress ? progress->FinishedLevelsCount() : -1;
}

bool StateDataComparator::HasMoreLevels(const StateData& copy, const StateData* than) {
    return FinishedLevels(&copy) > FinishedLevels(than);
}

StateCompareResult StateDataComparator::Compare(const StateData& remoteState, StateCompareResult successor) {
    using enum StateCompareResult;
    if (remoteState.ControllerStates.empty()) return Local;
    if (remoteState.ChangedExternally) return Remote;
    const GameState& local = GameState::Instance();

    const int32_t remoteLevels = FinishedLevels(&remoteState);
    const int32_t localLevels = local.Get<ProgressController>().FinishedLevelsCount();
    if (remoteLevels != localLevels) return remoteLevels > localLevels ? Remote : Local;

    const auto purchases = remoteState.Record<PurchasesControllerState>("purchases");
    if (!purchases) return Local;
    const float localMoney = local.Get<PurchasesController>().TotalMoneySpent();
    if (purchases->TotalMoneySpent() != localMoney)
        return purchases->TotalMoneySpent() > localMoney ? Remote : Local;
    if (successor != Unspecified) return successor;

    const auto wallet = remoteState.Record<CurrencyControllerState>("currency");
    const int32_t* gems = wallet ? wallet->Currencies.Find(CurrencyType::Hard) : nullptr;
    const int32_t localGems = local.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
    return wallet && (gems ? *gems : 0) > localGems ? Remote : Local;
}

static std::string HashOf(const StateData& records) {
    uint64_t mark = 14695981039346656037u;
    for (const char letter : Engine::ToJsonText(records))
        mark = (mark ^ static_cast<uint8_t>(letter)) * 1099511628211u;
    return std::to_string(mark);
}

std::string StateDataComparator::DeedsOf(const StateData& copy) {
    StateData deeds;
    for (const char* controller : {"currency", "tasks"})
        if (const std::shared_ptr<BaseState>* record = copy.ControllerStates.Find(controller))
            deeds.ControllerStates.Set(controller, *record);
    if (const auto boosters = copy.Record<BoostersControllerState>("boosters")) {
        const auto owned = std::make_shared<BoostersControllerState>();
        owned->BoostersPartsAmount = boosters->BoostersPartsAmount;
        deeds.ControllerStates.Set("boosters", owned);
    }
    return std::to_string(FinishedLevels(&copy)) + " " + HashOf(deeds);
}

std::string StateDataComparator::MarkOf(const StateData& copy) {
    StateData belongings;
    for (const char* controller :
         {"progress", "currency", "rewards", "upgrades", "tasks", "improvement", "vanity"})
        if (const std::shared_ptr<BaseState>* record = copy.ControllerStates.Find(controller))
            belongings.ControllerStates.Set(controller, *record);
    // Which offers the player has seen is nothing that they own.
    if (const auto purchases = copy.Record<PurchasesControllerState>("purchases")) {
        const auto paid = std::make_shared<PurchasesControllerState>();
        paid->PlayerInfo = purchases->PlayerInfo;
        belongings.ControllerStates.Set("purchases", paid);
    }
    // Time alone ends endless boosters and changes the blog's tasks, also where nobody plays.
    if (const auto boosters = copy.Record<BoostersControllerState>("boosters")) {
        const auto owned = std::make_shared<BoostersControllerState>(*boosters);
        owned->EndlessBoostersTimes = {};
        owned->EndlessBoostersStarts = {};
        owned->EndlessBoostersAsides = {};
        belongings.ControllerStates.Set("boosters", owned);
    }
    if (const auto blog = copy.Record<BlogControllerState>("blog")) {
        const auto reached = std::make_shared<BlogControllerState>();
        reached->CurrentLevelId = blog->CurrentLevelId;
        reached->RemainingBlogXp = blog->RemainingBlogXp;
        belongings.ControllerStates.Set("blog", reached);
    }
    return HashOf(belongings);
}

}  // namespace Zadodir
