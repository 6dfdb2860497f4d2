// How the player's recent luck changes a level: with all numbers 0 it is played as it is configured.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "framework/utils/TimeDelta.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/balance/DifficultyConfig.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class DifficultyIntegralInfo;
struct LevelTargetInfo;

struct DifficultyEffect {
    Difficulty::DifficultyMode CurMode = Difficulty::DifficultyMode::NoOpen;
    int32_t GameLimitPercent = 0;  // of the clock or the visitors
    int32_t GoldGoalPercent = 0, HeartGoalNum = 0, DishesGoalNum = 0;
    int32_t PersonWaitTimePercent = 0, PersonSpawnTimePercent = 0;
    int32_t SpcLimit = 0;                                      // limits besides the level's own, as bits
    std::optional<std::vector<LevelLimitType>> SpcLimitsList;  // all limits, when there are such
    int32_t ExtraFoodPrice = 0;
    int32_t FoodCombiSubNum = 0;  // foods less in each dish

    static DifficultyEffect GetEffect(Difficulty::DifficultyMode mode, const DifficultyIntegralInfo& info);

    int32_t GetGoalNum(const LevelTargetInfo& targetInfo) const;
    float GetWaitTime(float seconds) const;
    float GetGameTime(float seconds) const;
    float GetSpawnTime(float seconds) const;
    int32_t GetGameVisitors(int32_t count) const;
    int32_t AddExtraFoodPrice(int32_t price) const { return price + ExtraFoodPrice; }
    std::vector<LevelLimitType> GetSpcLimitsList(const std::vector<LevelLimitType>& originalList) const {
        return SpcLimitsList.value_or(originalList);
    }

    // Simpler dishes for levels that count them. The last foods go; a dish keeps its first one.
    template <class TOrder>
    void DoFoodCombiSub(TOrder& order, LevelTarget targetType) const {
        if (targetType != LevelTarget::dish || FoodCombiSubNum <= 0) return;
        for (auto& item : order.OrderItems) Simplify(item.Foods);
    }
    void Simplify(std::vector<FoodModel>& foods) const;
    static bool IsFoodNoPlate(std::string_view name) { return name.find("Plate") == name.npos; }
};

// The current effect for whoever has the configured value at hand.
struct DifficultyDataUtil {
    static constexpr LevelLimitType LimitTypes[] = {LevelLimitType::burn, LevelLimitType::visitor,
                                                    LevelLimitType::trash};

    static std::vector<LevelLimitType> GetDiffEffLimitsList(const LevelTargetInfo& targetInfo);
    static int32_t GetDiffEffGoalNum(const LevelTargetInfo& targetInfo);
    static float GetDiffEffWaitSec(Tarvik::TimeDelta time);
    // Those that the list has not.
    static std::vector<LevelLimitType> GetSuitableLimitTypes(const std::vector<LevelLimitType>& originalList);
};

}  // namespace Zadodir
