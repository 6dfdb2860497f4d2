/*
 * Builds a flat list of dishes that is long enough for the level's goal, then packs it into orders
 * of limited size. Init prepares the goal, the prices and each dish's share, and AddDishes draws
 * from the shares until a condition holds, first for the goal and then for the extra guests. The
 * packing starts with one order per dish and joins neighbours at random. ForwardDishes closes the
 * gaps that this leaves, and FitLastOrder relieves the last guest. Since the shares and price sums
 * are members, the steps depend on what ran before them.
 */
#include "game/kitchen/balance/generators/OrdersGenerator.h"

#include <numeric>

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/food/FoodInfo.h"

namespace Zadodir {

using Engine::Random;
using Tarvik::Log;

// Callers use the result as an index and rely on it being less than `count`. AddDishes also passes
// 0 for an empty list and needs 0 back.
static int32_t Draw(size_t count) {
    return Random::Current().Int(0, static_cast<int32_t>(count));
}
// Keeps the first `keep` dishes and appends the rest to `to` in their order: of four dishes with a
// `keep` of 3, the fourth moves.
static void MoveTail(std::vector<std::string>& from, size_t keep, std::vector<std::string>& to) {
    if (from.size() <= keep) return;
    to.insert(to.end(), from.begin() + static_cast<ptrdiff_t>(keep), from.end());
    from.resize(keep);
}

// _denOrder is a divisor in several steps, so NaN, infinity and values below 1 become 1 here.
// ClampComboLevel runs during the initialization and needs _config and _balanceInfo to be set
// already.
OrdersGenerator::OrdersGenerator(const BalanceConfigProvider& balanceConfigProvider, float denOrder,
                                 float comboLevel, const DenSecGeneratorResult& denSecGeneratorResult)
    : _config(balanceConfigProvider),
      _balanceInfo(balanceConfigProvider.AutobalanceInfo()),
      _denSec(denSecGeneratorResult),
      _denOrder(denOrder >= 1 && std::isfinite(denOrder) ? denOrder : 1),
      _comboLevel(ClampComboLevel(comboLevel)) {
    Init();
}

// Uses the same limits as LevelParamsGenerator::GetComboLevel, where a negative limit in the level
// stands for the common one.
float OrdersGenerator::ClampComboLevel(float comboLevel) const {
    const LevelInfo* level = _config.TargetLevelInfo();
    float lower = level && level->MinComboLevel >= 0 ? level->MinComboLevel : _balanceInfo.ComboMoneyMin;
    float upper = level && level->MaxComboLevel >= 0 ? level->MaxComboLevel : _balanceInfo.ComboMax;
    return comboLevel < lower ? lower : std::min(comboLevel, upper);
}

void OrdersGenerator::Init() {
    const LevelInfo* level = _config.TargetLevelInfo();
    if (level && level->TargetInfo) {
        _target = level->TargetInfo->Type;
        _goal = DifficultyDataUtil::GetDiffEffGoalNum(*level->TargetInfo);
    }
    // Depends on _target, so it has to follow the block above.
    _minExtraVisitors = GetMinExtraVisitors();
    for (const auto& [alias, amount] : _denSec.AliasAmounts) {
        _aliasPrices[alias] = _config.GetAliasPrice(alias);
        // A dish with a zero, negative or non-finite amount gets no share and is never drawn,
        // though its price is known.
        if (std::isfinite(amount) && amount > 0) _shares.push_back({alias, amount});
    }
    // Rarer dishes get their turn first within a round of AddDishes. Equal amounts keep the order
    // they have in AliasAmounts.
    std::stable_sort(_shares.begin(), _shares.end(),
                     [](const Share& a, const Share& b) { return a.Amount < b.Amount; });
    for (const ComboStepInfo& step : _config.ComboSteps()) {
        _comboPrices.push_back(step.Money);
        _comboSum += step.Money;
    }
}

int32_t OrdersGenerator::GetMinExtraVisitors() const {
    const bool hasClock = _config.TargetLevelInfo() && _config.TargetLevelInfo()->HasClock();
    switch (_target) {
        case LevelTarget::money:
            return hasClock ? _balanceInfo.MinExtraVisitorsPointsTime : _balanceInfo.MinExtraVisitorsPoints;
        case LevelTarget::like:
            return hasClock ? _balanceInfo.MinExtraVisitorsLikesTime : _balanceInfo.MinExtraVisitorsLikes;
        case LevelTarget::dish:
            return hasClock ? _balanceInfo.MinExtraVisitorsDishesTime : _balanceInfo.MinExtraVisitorsDishes;
        case LevelTarget::Unknown:
            break;
    }
    // Reached for a level without a target, too, as _target then keeps its initial value. The
    // result 0 means that Generate adds no extra dishes.
    Log::TraceErrorFormat(GameLogTag::Autobalance,
                          "OrdersGenerator.GetMinExtraVisitors: Unsupported level target type '{0}'",
                          _target);
    return 0;
}

// ---- The list of dishes --------------------------------------------------------------------------------

OrdersGeneratorResult OrdersGenerator::Generate() {
    Names dishes;
    if (_shares.empty())
        Log::TraceErrorFormat(GameLogTag::Autobalance, "OrdersGenerator.Generate: no dish can be made in {0}",
                              _config.TargetLevel());
    else if (_target == LevelTarget::Unknown)  // the goal is taken as a number of dishes
        AddDishes(dishes, [&] { return static_cast<int32_t>(dishes.size()) >= _goal; });
    else
        AddDishes(dishes, [&] { return DishesFitGoal(dishes); });

    const size_t needed = dishes.size();
    // The extra guests are counted in dishes: 2 guests at 2.5 dishes per order need 5 more.
    const float extra = _denOrder * static_cast<float>(_minExtraVisitors);
    if (_minExtraVisitors > 0 && needed > 0)
        AddDishes(dishes, [&] { return extra <= static_cast<float>(dishes.size() - needed); });

    // Rounded up, so that the average doesn't exceed _denOrder: 12 dishes at 2.5 per order make 5
    // guests.
    const auto visitors = static_cast<size_t>(std::ceil(static_cast<float>(dishes.size()) / _denOrder));
    OrdersGeneratorResult result;
    for (const std::string& dish : dishes) result.Orders.push_back({{dish}});
    // The last order has no next one to merge with, so it gets no index. The check for an empty
    // list keeps the unsigned size from wrapping around.
    std::vector<size_t> indexes(dishes.empty() ? 0 : dishes.size() - 1);
    std::iota(indexes.begin(), indexes.end(), 0);
    MergeAdjacentOrders(visitors, result.Orders, indexes);
    ForwardDishes(visitors, result.Orders);
    FitLastOrder(visitors, result.Orders);
    // For a money goal DishesFitGoal has already set the price. For other goals it is summed here
    // from the finished orders.
    if (_totalDishPrice == 0)
        for (const LevelOrderInfo& order : result.Orders)
            for (const std::string& dish : order.Aliases) _totalDishPrice += _aliasPrices[dish];
    // Swaps whole orders, so it comes after the steps that still change what the last order holds.
    MoveUnlockedFoodToBeginning(result.Orders);
    result.TotalComboMoney = _totalComboMoney;
    result.TotalPrice = _totalDishPrice;
    return result;
}

// Adds dishes in proportion to Share::Amount until `isEnough` returns true or a limit is reached.
void OrdersGenerator::AddDishes(Names& dishes, const std::function<bool()>& isEnough) {
    // Ends the loop when the amounts are so small that dishes hardly ever come together.
    constexpr int mostRounds = 100'000;
    const size_t most = dishes.size() + MaxDishes;
    for (int round = 0; round < mostRounds; ++round)
        for (Share& share : _shares) {
            // An amount of 0.4 collects 0.4, 0.8 and 1.2, so the third round adds a dish and 0.2
            // is left over. An amount of 2.5 adds two dishes at once and leaves 0.5.
            float collected = share.Collected + share.Amount;
            for (; collected >= 1; --collected) {
                // OrderQueueRand is the chance that the dish goes to the end; otherwise it lands
                // at a random position.
                bool isLast = Random::Current().Float(0, 1) <= _balanceInfo.OrderQueueRand;
                dishes.insert(isLast ? dishes.end() : dishes.begin() + Draw(dishes.size()), share.Alias);
                // Checked after each single dish, so the list stops growing at the first one that
                // meets the condition.
                if (isEnough()) return;
                if (dishes.size() >= most)
                    return Log::TraceErrorFormat(
                        GameLogTag::Autobalance,
                        "OrdersGenerator.Generate: {0} dishes don't reach the goal of {1}", dishes.size(),
                        _config.TargetLevel());
            }
            share.Collected = collected;
        }
    Log::TraceErrorFormat(GameLogTag::Autobalance,
                          "OrdersGenerator.Generate: the dishes of {0} take too long", _config.TargetLevel());
}

// For a money goal this also stores the dish price and combo money of the list it was given.
// Generate returns them, so the last call must be the one for the list that reached the goal.
bool OrdersGenerator::DishesFitGoal(const Names& dishes) {
    const auto count = static_cast<int32_t>(dishes.size());
    switch (_target) {
        case LevelTarget::dish:
            return count >= _goal;
        case LevelTarget::like:
            // Compares guests, not dishes. A goal of 8 with a LikesCoef of 1.25 needs 10 guests,
            // and at 2 dishes per order 19 dishes are enough, as 9.5 is rounded up.
            return std::ceil(static_cast<float>(count) / _denOrder) >=
                   std::ceil(_balanceInfo.LikesCoef * static_cast<float>(_goal));
        case LevelTarget::money:
            _totalDishPrice = 0;
            for (const std::string& dish : dishes) _totalDishPrice += _aliasPrices[dish];
            // Each five dishes earn the full sum of the combo steps, and the remainder earns the
            // first steps. With steps of 1, 2, 3, 4 and 5, 12 dishes give 2 * 15 + 1 + 2 = 33, and
            // a combo level of 0.5 makes that 17.
            _totalComboMoney = static_cast<int32_t>(std::ceil(
                _comboLevel * static_cast<float>(GetComboSum(count % 5) + _comboSum * (count / 5))));
            return _totalComboMoney + _totalDishPrice >= _goal;
        case LevelTarget::Unknown:
            break;
    }
    Log::TraceErrorFormat(GameLogTag::Autobalance,
                          "OrdersGenerator.DishesFitGoal: Unsupported level target type '{0}'", _target);
    return false;
}

int32_t OrdersGenerator::GetComboSum(int32_t step) const {
    // A negative step counts as 0 before the cast, which would turn it into a huge number. Steps
    // beyond the known prices add nothing.
    const auto known = std::min(static_cast<size_t>(std::max(step, 0)), _comboPrices.size());
    return std::accumulate(_comboPrices.begin(), _comboPrices.begin() + static_cast<ptrdiff_t>(known), 0);
}

// ---- Distribution over the guests ----------------------------------------------------------------------

// `indexes` are the orders that may still be merged with the next one.
void OrdersGenerator::MergeAdjacentOrders(size_t visitors, Orders& orders,
                                          std::vector<size_t>& indexes) const {
    while (orders.size() > visitors && !indexes.empty()) {
        const int32_t k = Draw(indexes.size());
        const size_t j = indexes[k];
        Names& dishes = orders[j].Aliases;
        Names& next = orders[j + 1].Aliases;
        // Orders only grow in this loop, so a pair that is too big now will never fit, and its
        // index can go. Running out of indexes ends the loop even if there are still too many
        // orders.
        if (dishes.size() + next.size() > MaxDishesInOrder) {
            indexes.erase(indexes.begin() + k);
            continue;
        }
        dishes.insert(dishes.end(), next.begin(), next.end());
        orders.erase(orders.begin() + static_cast<ptrdiff_t>(j) + 1);
        // The order at j + 1 is gone, so its index must go as well. If it had none and j is now
        // the last order, j has no neighbour left and is dropped instead.
        auto behind = std::find(indexes.begin(), indexes.end(), j + 1);
        if (behind != indexes.end())
            indexes.erase(behind);
        else if (j == orders.size() - 1)
            indexes.erase(indexes.begin() + k);
        // The orders behind the erased one have moved up by one. With orders A, B, C, D and
        // indexes 0, 1, 2, merging A and B leaves AB, C, D and the indexes 0, 1.
        for (size_t& index : indexes)
            if (index > j) --index;
    }
}

// Fills orders up with dishes of the next ones, until `visitors` orders are left.
void OrdersGenerator::ForwardDishes(size_t visitors, Orders& orders) const {
    // With 2 guests and three orders of 2 dishes, the first order takes the second one's dishes,
    // keeps 3 and carries 1. The carried dish then joins the last order, which gives 3 and 3.
    if (orders.size() <= visitors) return;
    Names carry;
    for (size_t p = 0; p + 1 < orders.size();) {
        Names& dishes = orders[p].Aliases;
        dishes.insert(dishes.end(), carry.begin(), carry.end());
        carry.clear();
        if (dishes.size() >= MaxDishesInOrder) {
            MoveTail(dishes, MaxDishesInOrder, carry);
            ++p;
            continue;
        }
        // `carry` was emptied just above, so no dish is lost by stopping here.
        if (orders.size() == visitors) break;
        const Names next = std::move(orders[p + 1].Aliases);
        dishes.insert(dishes.end(), next.begin(), next.end());
        MoveTail(dishes, MaxDishesInOrder, carry);
        orders.erase(orders.begin() + static_cast<ptrdiff_t>(p) + 1);
        ++p;
    }
    // The loop can end with dishes carried over from the order before the last one, which still
    // need a place.
    if (carry.empty()) return;
    Names& last = orders.back().Aliases;
    if (last.size() + carry.size() <= MaxDishesInOrder)
        last.insert(last.end(), carry.begin(), carry.end());
    else
        Log::TraceError(GameLogTag::Autobalance,
                        "OrdersGenerator.Generate: Error: can't fit forward dishes into the last order");
}

// If the last order has more than `_denOrder` dishes, its rarest one goes to another order that has room.
void OrdersGenerator::FitLastOrder(size_t visitors, Orders& orders) const {
    if (visitors == 0 || visitors > orders.size()) return;
    Names& last = orders[visitors - 1].Aliases;
    // An order with a single dish is left alone, since taking it would leave the guest with
    // nothing.
    if (last.size() <= 1 || _denOrder >= static_cast<float>(last.size())) return;
    std::vector<size_t> candidates;
    for (size_t i = 0; i + 1 < orders.size(); ++i)
        if (orders[i].Aliases.size() < MaxDishesInOrder) candidates.push_back(i);
    if (candidates.empty()) return;
    // A dish without an entry counts as 0 and so as the rarest.
    auto amount = [this](const std::string& dish) {
        const float* found = _denSec.AliasAmounts.Find(dish);
        return found ? *found : 0;
    };
    auto rarest = std::min_element(last.begin(), last.end(), [&](const std::string& a, const std::string& b) {
        return amount(a) < amount(b);
    });
    // The name is moved out before erase, which invalidates the iterator.
    std::string dish = std::move(*rarest);
    last.erase(rarest);
    orders[candidates[Draw(candidates.size())]].Aliases.push_back(std::move(dish));
}

void OrdersGenerator::MoveUnlockedFoodToBeginning(Orders& orders) const {
    const int32_t level = _config.TargetLevel().LevelIndex;
    if (level == 0) return;
    const FoodInfo* food = nullptr;
    // Stops at the first unlocked upgrade that belongs to a food; further ones are ignored.
    for (const std::string& upgrade : _config.GetUnlockedUpgradesForLevel(level))
        if ((food = _config.TryGetFoodForUpgrade(upgrade))) break;
    if (!food) return;
    const Names aliases = _config.GetAllAliasesForFood(food->Name);
    auto first = std::find_if(orders.begin(), orders.end(), [&](const LevelOrderInfo& order) {
        return std::find_first_of(order.Aliases.begin(), order.Aliases.end(), aliases.begin(),
                                  aliases.end()) != order.Aliases.end();
    });
    // The former first order takes the place of the one found, and the others stay where they are.
    if (first != orders.end()) return std::swap(*first, orders.front());
    Log::TraceErrorFormat(
        GameLogTag::Autobalance,
        "OrdersGenerator.MoveUnlockedFoodToBeginning: Couldn't find order with unlocked food '{0}'",
        food->Name);
}

}  // namespace Zadodir
