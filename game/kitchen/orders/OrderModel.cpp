/*
 * Turns alias names into orders made of foods from the given pool. GetOrderModels takes the names
 * from the level balance and GetSpecialOrder from its caller; both build through Order, which
 * looks up each name with AliasInfo and makes the dish with OrderItem. A dish that can't be made
 * stays in the order as an empty item, and that makes the whole order count as empty.
 */
#include "game/kitchen/orders/OrderModel.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/FoodsItem.h"

namespace Zadodir {

using Tarvik::Log;

bool OrderModel::IsEmpty() const {
    return OrderItems.empty() || std::any_of(OrderItems.begin(), OrderItems.end(),
                                             [](const OrderItemModel& item) { return item.IsEmpty(); });
}

bool OrderModel::OrderContains(const FoodsItem& item) const {
    return std::any_of(OrderItems.begin(), OrderItems.end(),
                       [&](const OrderItemModel& each) { return item == each.Foods; });
}

void OrderModel::Clear() {
    OrderItems.clear();
}

std::deque<OrderModel> OrderModelCreator::GetOrderModels(const IFoodPool& foodPool) {
    std::deque<OrderModel> models;
    auto balance = AutobalanceManager::Instance();
    // Without a balance manager the result is an empty queue, not an error.
    if (!balance) return models;
    const LevelTarget goal = balance->GetTargetGoalType();
    const auto effect = GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect();
    for (const LevelOrderInfo& order : balance->Orders()) {
        OrderModel model = Order(order, foodPool);
        // Works on the finished model, so it has to come after Order and before the model is moved
        // into the queue.
        effect.DoFoodCombiSub(model, goal);
        models.push_back(std::move(model));
    }
    return models;
}

OrderModel OrderModelCreator::Order(const LevelOrderInfo& order, const IFoodPool& foodPool) {
    OrderModel model;
    if (auto balance = AutobalanceManager::Instance()) model.WaitTime = balance->Wait();
    // An unknown alias gives a null info but still adds an item, so items and aliases keep the
    // same count and order.
    for (const std::string& alias : order.Aliases)
        model.OrderItems.push_back(OrderItem(AliasInfo(alias), foodPool));
    return model;
}

OrderModel OrderModelCreator::GetSpecialOrder(const IFoodPool& foodPool,
                                              const std::vector<std::string>& aliases) {
    // Built like a level order, with the same wait time, but the difficulty effect isn't applied
    // to it.
    OrderModel model = Order(LevelOrderInfo{aliases}, foodPool);
    model.IsSpecial = true;
    return model;
}

OrderItemModel OrderModelCreator::OrderItem(const std::shared_ptr<const Zadodir::AliasInfo>& alias,
                                            const IFoodPool& foodPool) {
    OrderItemModel item{foodPool.FoodModels(alias.get()), alias};
    const bool isMissing =
        std::any_of(item.Foods.begin(), item.Foods.end(), [](const auto& food) { return food.IsEmpty(); });
    // One missing food empties the whole list: of three foods with one missing, none is kept. The
    // alias info stays in the item.
    if (isMissing) item.Clear();  // the kitchen can't make the dish
    return item;
}

std::shared_ptr<const AliasInfo> OrderModelCreator::AliasInfo(const std::string& aliasName) {
    const LevelId level = FoodsItem::CurrentLevelId();
    auto aliases = GameState::Instance().Get<KitchenController>().GetAliasInfos(level);
    if (!aliases) {
        Log::TraceErrorFormat(GameLogTag::Visitor,
                              "OrderModelCreator.AliasInfo: Can't find aliasInfos for level: {0}",
                              level.ToString());
        return nullptr;
    }
    // The pointer returned refers to one element but shares ownership of the whole list, so the
    // element lives as long as an order item holds it. If a name occurs twice, the first one wins.
    for (const Zadodir::AliasInfo& alias : *aliases)
        if (alias.Name == aliasName) return std::shared_ptr<const Zadodir::AliasInfo>(aliases, &alias);
    Log::TraceError(GameLogTag::Visitor, "OrderModelCreator.AliasInfo: Can't find alias: " + aliasName);
    return nullptr;
}

}  // namespace Zadodir
