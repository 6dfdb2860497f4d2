// Changes to a level by the score of DifficultyIntegralController. The score is not in use, so nothing
// changes.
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
    int32_t GameLimitPercent = 0;  // changes the clock or the number of guests by this percentage
    int32_t GoldGoalPercent = 0, HeartGoalNum = 0, DishesGoalNum = 0;
    int32_t PersonWaitTimePercent = 0, PersonSpawnTimePercent = 0;
    int32_t SpcLimit = 0;                                      // the limits of SpcLimitsList as a bit mask
    std::optional<std::vector<LevelLimitType>> SpcLimitsList;  // if present, replaces the level's own limits
    int32_t ExtraFoodPrice = 0;
    int32_t FoodCombiSubNum = 0;  // how many foods are left out of a dish, at most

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

    // Makes the dishes simpler in levels that count dishes.
    template <class TOrder>
    void DoFoodCombiSub(TOrder& order, LevelTarget targetType) const {
        if (targetType != LevelTarget::dish || FoodCombiSubNum <= 0) return;
        for (auto& item : order.OrderItems) Simplify(item.Foods);
    }
    void Simplify(std::vector<FoodModel>& foods) const;
    static bool IsFoodNoPlate(std::string_view name) { return name.find("Plate") == name.npos; }
};

// Applies the present DifficultyEffect to values of the config.
struct DifficultyDataUtil {
    static constexpr LevelLimitType LimitTypes[] = {LevelLimitType::burn, LevelLimitType::visitor,
                                                    LevelLimitType::trash};

    static std::vector<LevelLimitType> GetDiffEffLimitsList(const LevelTargetInfo& targetInfo);
    static int32_t GetDiffEffGoalNum(const LevelTargetInfo& targetInfo);
    static float GetDiffEffWaitSec(Tarvik::TimeDelta time);
    // The limits that `originalList` lacks.
    static std::vector<LevelLimitType> GetSuitableLimitTypes(const std::vector<LevelLimitType>& originalList);
};

}  // namespace Zadodir
