#include "game/core/state/StateDataComparator.h"

#include <algorithm>

#include "game/cloud/PlayerStateController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/StateData.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

static int32_t FinishedLevels(const StateData* copy) {
    const auto progress = copy ? copy->Record<ProgressControllerState>("progress") : nullptr;
    return progress ? progress->FinishedLevelsCount() : -1;
}

static float MoneySpent(const StateData& copy) {
    const auto purchases = copy.Record<PurchasesControllerState>("purchases");
    return purchases ? purchases->TotalMoneySpent() : 0;
}

static int32_t CountOf(const StateData& copy, CurrencyType currency) {
    const auto wallet = copy.Record<CurrencyControllerState>("currency");
    const int32_t* count = wallet ? wallet->Currencies.Find(currency) : nullptr;
    return count ? *count : 0;
}

static int32_t RewardsGiven(const StateData& copy) {
    const auto rewards = copy.Record<RewardsControllerState>("rewards");
    return rewards ? rewards->GivenCount : 0;
}

using Counts = PlayerStateControllerState::Counts;

static PlayerStateControllerState StateOf(const StateData& copy) {
    const auto state = copy.Record<PlayerStateControllerState>("state");
    return state ? *state : PlayerStateControllerState();
}

// Whether all that is counted in `other` is also in `counts`.
static bool HasAllOf(const Counts& other, const Counts& counts) {
    return std::ranges::all_of(other, [&](const auto& each) {
        const int32_t* count = counts.Find(each.first);
        return count && *count >= each.second;
    });
}

bool StateDataComparator::HasMoreLevels(const StateData& copy, const StateData* than) {
    return FinishedLevels(&copy) > FinishedLevels(than);
}

StateCompareResult StateDataComparator::Compare(const StateData& present, const StateData& remote) {
    using enum StateCompareResult;
    if (remote.ControllerStates.empty()) return Local;
    if (remote.ChangedExternally) return Remote;
    const auto byMore = [](auto here, auto there) {
        return here == there ? Unspecified : there > here ? Remote : Local;
    };
    if (const auto further = byMore(FinishedLevels(&present), FinishedLevels(&remote));
        further != Unspecified)
        return further;
    if (!remote.Record<PurchasesControllerState>("purchases")) return Local;
    const PlayerStateControllerState ours = StateOf(present), theirs = StateOf(remote);
    const bool isOursLater = HasAllOf(theirs.Deeds, ours.Deeds),
               isTheirsLater = HasAllOf(ours.Deeds, theirs.Deeds);
    if (isOursLater != isTheirsLater) return isOursLater ? Local : Remote;
    // If nothing was done on either device, only gifts can have been added.
    if (isOursLater)
        if (const auto further = byMore(RewardsGiven(present), RewardsGiven(remote)); further != Unspecified)
            return further;
    if (const auto further = byMore(MoneySpent(present), MoneySpent(remote)); further != Unspecified)
        return further;
    for (const CurrencyType currency : {CurrencyType::Hard, CurrencyType::Soft})
        if (const auto further = byMore(CountOf(present, currency), CountOf(remote, currency));
            further != Unspecified)
            return further;
    const bool isChosenLater = HasAllOf(ours.Chosen, theirs.Chosen) && !HasAllOf(theirs.Chosen, ours.Chosen);
    return isChosenLater ? Remote : Local;
}

}  // namespace Zadodir
