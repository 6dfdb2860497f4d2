// What a guest asks for: dishes, each of them some foods, and how long there is to wait for them.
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
    Tarvik::TimeDelta WaitTime;  // before the difficulty counts
    std::vector<OrderItemModel> OrderItems;
    bool IsSpecial = false;  // not one of the level's own

    // An order with an empty item can't be served, so it is empty as a whole.
    bool IsEmpty() const;
    bool OrderContains(const FoodsItem& item) const;
    void Clear();
};

// Makes orders from the names of dishes.
struct OrderModelCreator {
    static std::deque<OrderModel> GetOrderModels(const IFoodPool& foodPool);  // one round of the level
    static OrderModel GetSpecialOrder(const IFoodPool& foodPool, const std::vector<std::string>& aliases);
    static OrderModel Order(const LevelOrderInfo& order, const IFoodPool& foodPool);
    static OrderItemModel OrderItem(const std::shared_ptr<const AliasInfo>& alias, const IFoodPool& foodPool);
    static std::shared_ptr<const Zadodir::AliasInfo> AliasInfo(const std::string& aliasName);
};

}  // namespace Zadodir
