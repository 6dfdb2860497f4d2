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

static int64_t MinutesUntil(Engine::DateTime end) {
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    return std::max<int64_t>(end - now, 0) / Engine::TicksPerMinute;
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
            return MinutesUntil(
                ValueOf(boosters.EndlessBoostersTimes, EndlessBoosterRewardItem(goods).BoosterType));
        case RewardItemType::EndlessEnergy:
            return MinutesUntil(RecordOf<EnergyControllerState>(copy, "energy").EndlessEnergyTime);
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
        each.Value = static_cast<int32_t>(std::min<int64_t>(each.Value, left));
        if (left > 0) DueIn(into).push_back(each);
    }
    return known.Purchases.size() > knownCount;
}

}  // namespace Zadodir
