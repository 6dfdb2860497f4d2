// A guest's order: its dishes, and how long the guest waits for them.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"
#include "game/kitchen/orders/OrderItemModel.h"

namespace Zadodir {

class FoodsItem;
class IFoodPool;
struct LevelOrderInfo;

struct OrderModel {
    Tarvik::TimeDelta WaitTime;
    std::vector<OrderItemModel> OrderItems;
    bool IsSpecial = false;  // comes from a tutorial, not from the level's own orders

    // True if there is no item, or if any is empty: such an order can't be served.
    bool IsEmpty() const;
    bool OrderContains(const FoodsItem& item) const;
    void Clear();
};

struct OrderModelCreator {
    // The orders of the present level.
    static std::deque<OrderModel> GetOrderModels(const IFoodPool& foodPool);
    static OrderModel GetSpecialOrder(const IFoodPool& foodPool, const std::vector<std::string>& aliases);
    static OrderModel Order(const LevelOrderInfo& order, const IFoodPool& foodPool);
    static OrderItemModel OrderItem(const std::shared_ptr<const AliasInfo>& alias, const IFoodPool& foodPool);
    static std::shared_ptr<const Zadodir::AliasInfo> AliasInfo(const std::string& aliasName);
};

}  // namespace Zadodir
