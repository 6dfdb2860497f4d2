// Generates the orders of a level's guests.
#pragma once

#include <functional>

#include "game/kitchen/balance/generators/DenSecGenerator.h"
#include "game/kitchen/level/LevelInfo.h"

namespace Zadodir {

struct AutobalanceInfo;

struct OrdersGeneratorResult {
    int32_t TotalComboMoney = 0;
    // The price of all dishes or, if the goal is money, of those needed to reach it.
    int32_t TotalPrice = 0;
    std::vector<LevelOrderInfo> Orders;
};

class OrdersGenerator {
public:
    using Names = std::vector<std::string>;
    using Orders = std::vector<LevelOrderInfo>;

    static constexpr size_t MaxDishesInOrder = 3;
    // The most dishes that one call of AddDishes adds.
    static constexpr size_t MaxDishes = 500;

    OrdersGenerator(const BalanceConfigProvider& balanceConfigProvider, float denOrder, float comboLevel,
                    const DenSecGeneratorResult& denSecGeneratorResult);

    // The result has no orders when no dish can be made.
    OrdersGeneratorResult Generate();

    // ---- The steps of Generate
    bool DishesFitGoal(const Names& dishes);
    int32_t GetComboSum(int32_t step) const;
    void MergeAdjacentOrders(size_t visitors, Orders& orders, std::vector<size_t>& indexes) const;
    void ForwardDishes(size_t visitors, Orders& orders) const;
    void FitLastOrder(size_t visitors, Orders& orders) const;
    void MoveUnlockedFoodToBeginning(Orders& orders) const;

private:
    struct Share {
        std::string Alias;
        float Amount;         // how much of a dish each round adds
        float Collected = 0;  // the part of a dish that is left over from earlier rounds
    };

    void Init();
    float ClampComboLevel(float comboLevel) const;
    int32_t GetMinExtraVisitors() const;
    void AddDishes(Names& dishes, const std::function<bool()>& isEnough);

    const BalanceConfigProvider& _config;
    const AutobalanceInfo& _balanceInfo;
    const DenSecGeneratorResult& _denSec;
    float _denOrder;  // how many dishes an order shall have on average
    float _comboLevel;
    LevelTarget _target = LevelTarget::Unknown;
    int32_t _goal = 0;
    int32_t _minExtraVisitors = 0;
    std::map<std::string, int32_t> _aliasPrices;
    std::vector<int32_t> _comboPrices;
    int32_t _comboSum = 0;
    std::vector<Share> _shares;
    int32_t _totalComboMoney = 0, _totalDishPrice = 0;
};

}  // namespace Zadodir
