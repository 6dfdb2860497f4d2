#include "game/meta/shop/PaidGoods.h"

#include <algorithm>
#include <limits>

#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/rewards/RewardItems.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

template <class T>
static T& RecordOf(StateData& copy, const char* controller) {
    std::shared_ptr<T> record = copy.Record<T>(controller);
    if (!record) copy.ControllerStates.Set(controller, record = std::make_shared<T>());
    return *record;
}

static std::vector<RewardItemInfo>& DueIn(StateData& copy) {
    return RecordOf<RewardsControllerState>(copy, "rewards").RewardItemsData;
}

template <class Key, class Value>
static Value ValueOf(const Engine::OrderedMap<Key, Value>& values, Key key) {
    const Value* value = values.Find(key);
    return value ? *value : Value();
}

static Engine::DateTime Now() {
    return GameState::Instance().Get<TimeController>().InterpolatedTime();
}

// Energy or a booster costs nothing during `Time`. `Asides` are such times that seem to be over or still to
// come, but go on if the clock was wrong.
struct EndlessGoods {
    PaidTime Time;
    std::vector<PaidTime> Asides;
};

static EndlessGoods EndlessIn(StateData& copy, const RewardItemInfo& goods) {
    if (goods.Type == RewardItemType::EndlessEnergy) {
        const auto& energy = RecordOf<EnergyControllerState>(copy, "energy");
        return {{energy.EndlessEnergyStart, energy.EndlessEnergyTime}, energy.EndlessEnergyAsides};
    }
    const auto& boosters = RecordOf<BoostersControllerState>(copy, "boosters");
    const BoosterType type = EndlessBoosterRewardItem(goods).BoosterType;
    return {{ValueOf(boosters.EndlessBoostersStarts, type), ValueOf(boosters.EndlessBoostersTimes, type)},
            ValueOf(boosters.EndlessBoostersAsides, type)};
}

static void SetEndlessIn(StateData& copy, const RewardItemInfo& goods, const EndlessGoods& endless) {
    if (goods.Type == RewardItemType::EndlessEnergy) {
        auto& energy = RecordOf<EnergyControllerState>(copy, "energy");
        energy.EndlessEnergyStart = endless.Time.Begun;
        energy.EndlessEnergyTime = endless.Time.End;
        energy.EndlessEnergyAsides = endless.Asides;
        return;
    }
    auto& boosters = RecordOf<BoostersControllerState>(copy, "boosters");
    const BoosterType type = EndlessBoosterRewardItem(goods).BoosterType;
    boosters.EndlessBoostersAsides.Set(type, endless.Asides);
    if (!boosters.EndlessBoostersTimes.Contains(type)) return;
    boosters.EndlessBoostersStarts.Set(type, endless.Time.Begun);
    boosters.EndlessBoostersTimes.Set(type, endless.Time.End);
}

static int64_t CountCredited(StateData& copy, const RewardItemInfo& goods) {
    const auto& boosters = RecordOf<BoostersControllerState>(copy, "boosters");
    switch (goods.Type) {
        case RewardItemType::Currency:
            return ValueOf(RecordOf<CurrencyControllerState>(copy, "currency").Currencies,
                           CurrencyRewardItem(goods).CurrencyType);
        case RewardItemType::Booster:
            return ValueOf(boosters.BoostersPartsAmount, BoosterRewardItem(goods).BoosterType);
        case RewardItemType::Energy:
            return RecordOf<EnergyControllerState>(copy, "energy").EnergyAmount;
        case RewardItemType::EndlessBooster:
        case RewardItemType::EndlessEnergy:
            return std::max<int64_t>(EndlessIn(copy, goods).Time.End - Now(), 0) / Engine::TicksPerMinute;
        default:
            return std::numeric_limits<int32_t>::max();  // other goods count as unused
    }
}

static int64_t CountLeft(StateData& copy, const RewardItemInfo& goods) {
    int64_t count = CountCredited(copy, goods);
    for (const RewardItemInfo& due : DueIn(copy))
        if (due.IsEqualType(goods)) count += due.Value;
    return count;
}

static void Add(std::vector<RewardItemInfo>& goods, const RewardItemInfo& more) {
    const auto same = std::ranges::find_if(goods, [&](const auto& each) { return each.IsEqualType(more); });
    if (same == goods.end())
        goods.push_back(more);
    else
        same->Value += more.Value;
}

// Endless energy or an endless booster is taken along even if its time doesn't run now: the clock may be
// wrong.
static void TakeAsidesAlong(StateData& from, StateData& into, const RewardItemInfo& given, int32_t bought) {
    if (given.Type != RewardItemType::EndlessEnergy && given.Type != RewardItemType::EndlessBooster) return;
    EndlessGoods theirs = EndlessIn(from, given), own = EndlessIn(into, given);
    if (theirs.Time.End != Engine::DateTime() && !theirs.Time.RunsAt(Now()))
        theirs.Asides.push_back(theirs.Time);
    const int64_t credited = std::min<int64_t>(given.Value, CountCredited(from, given));
    for (const PaidTime& each : theirs.Asides)
        JoinPaidTime(Now(), each, bought * Engine::TicksPerMinute, credited * Engine::TicksPerMinute,
                     own.Time, own.Asides);
    SetEndlessIn(into, given, own);
}

bool PaidGoods::TakeAlong(StateData from, StateData& into) {
    const PurchasesController& shop = GameState::Instance().Get<PurchasesController>();
    PlayerPurchaseInfo& known = RecordOf<PurchasesControllerState>(into, "purchases").PlayerInfo;
    const size_t knownCount = known.Purchases.size();
    std::vector<RewardItemInfo> goods;
    for (const PaymentInfo& payment :
         RecordOf<PurchasesControllerState>(from, "purchases").PlayerInfo.Purchases) {
        if (!payment.TransactionId || known.HasTransaction(*payment.TransactionId)) continue;
        known.AddPurchase(payment);
        const SharedPurchase purchase =
            shop.FindPurchase(payment.PurchaseName, shop.GetFullProductId(payment.ProductId));
        if (const SharedPack pack = shop.GetRewardPackForPurchase(purchase))
            for (const RewardItemInfo& reward : pack->Rewards) Add(goods, reward);
    }
    for (RewardItemInfo& each : goods) {
        const int64_t left = CountLeft(from, each);
        const int32_t bought =
            std::exchange(each.Value, static_cast<int32_t>(std::min<int64_t>(each.Value, left)));
        TakeAsidesAlong(from, into, each, bought);
        if (left > 0) DueIn(into).push_back(each);
    }
    return known.Purchases.size() > knownCount;
}

}  // namespace Zadodir
