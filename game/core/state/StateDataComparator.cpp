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

static int32_t Choices(const StateData& copy) {
    const auto state = copy.Record<PlayerStateControllerState>("state");
    return state ? state->Choices : 0;
}

// Whether all that the player has done in `other` is also in `copy`.
static bool HasAllOf(const StateData& other, const StateData& copy) {
    const auto done = other.Record<PlayerStateControllerState>("state"),
               known = copy.Record<PlayerStateControllerState>("state");
    return !done || std::ranges::all_of(done->Deeds, [&](const auto& each) {
        const int32_t* count = known ? known->Deeds.Find(each.first) : nullptr;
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
    const bool isOursLater = HasAllOf(remote, present), isTheirsLater = HasAllOf(present, remote);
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
    return Choices(remote) > Choices(present) ? Remote : Local;
}

}  // namespace Zadodir
