#include "game/kitchen/balance/DifficultyEffect.h"

#include "engine/platform/Console.h"
#include "framework/utils/Collections.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/level/LevelInfo.h"

namespace Zadodir {

using Tarvik::Contains;

using Difficulty::DifficultyConfig;
using Difficulty::DifficultyMode;
using Limits = std::vector<LevelLimitType>;

DifficultyEffect DifficultyEffect::GetEffect(DifficultyMode mode, const DifficultyIntegralInfo& info) {
    const Difficulty::EffectConstants& constants = DifficultyConfig::Effects();
    DifficultyEffect effect{.CurMode = mode};
    if (mode == DifficultyMode::NoOpen) return effect;
    if (info.LockSuperHard || mode == DifficultyMode::SuperHard) {
        effect.GoldGoalPercent = constants.SuperHardGoldGoalPercent;
        effect.HeartGoalNum = constants.SuperHardHeardNum;
        effect.DishesGoalNum = constants.SuperHardDishesNum;
        effect.SpcLimit = info.SpcLimitFlag;
        effect.SpcLimitsList = info.SpcLimitsList;
    }
    switch (mode) {
        case DifficultyMode::NoOpen:
        case DifficultyMode::Normal:
            return effect;
        case DifficultyMode::SuperHard:
            if (info.TodayEnterHardTime > 1) {
                effect.PersonWaitTimePercent = constants.TimesHardPersonWaitTimePercent;
                effect.PersonSpawnTimePercent = constants.TimesHardPersonSpawnTimePercent;
            }
            [[fallthrough]];
        case DifficultyMode::Hard:
            effect.GameLimitPercent = constants.HardGameLimitPercent;
            return effect;
        case DifficultyMode::SuperEasy:
            effect.PersonWaitTimePercent = constants.TimesEasyPersonWaitTimePercent + 10 * info.FailLowTime;
            effect.ExtraFoodPrice = constants.ExtraFoodPrice + info.FailLowTime;
            effect.FoodCombiSubNum = constants.FoodCombiSubNum + info.FailLowTime;
            [[fallthrough]];
        case DifficultyMode::Easy:
            effect.GameLimitPercent = constants.EasyGameLimitPercent;
            return effect;
    }
    Engine::Console::Error("【difficulty】未知难度模式");
    return GetEffect(DifficultyMode::Normal, info);
}

static float ByPercent(float value, int32_t percent) {
    return percent == 0 ? value : value * static_cast<float>(100 + percent) / 100;
}
static int32_t ByPercent(int32_t value, int32_t percent) {
    return percent == 0 ? value : static_cast<int32_t>(int64_t{value} * (100 + percent) / 100);
}

int32_t DifficultyEffect::GetGoalNum(const LevelTargetInfo& targetInfo) const {
    switch (targetInfo.Type) {
        case LevelTarget::dish:
            return targetInfo.Count + DishesGoalNum;
        case LevelTarget::like:
            return targetInfo.Count + HeartGoalNum;
        case LevelTarget::money:
            return ByPercent(targetInfo.Count, GoldGoalPercent);
        case LevelTarget::Unknown:
            break;
    }
    return targetInfo.Count;
}
float DifficultyEffect::GetWaitTime(float seconds) const {
    return ByPercent(seconds, PersonWaitTimePercent);
}
float DifficultyEffect::GetGameTime(float seconds) const {
    return ByPercent(seconds, GameLimitPercent);
}
float DifficultyEffect::GetSpawnTime(float seconds) const {
    return ByPercent(seconds, PersonSpawnTimePercent);
}
int32_t DifficultyEffect::GetGameVisitors(int32_t count) const {
    return ByPercent(count, GameLimitPercent);
}

// Removes foods from the end of the dish, but neither its first food nor a plate before that.
void DifficultyEffect::Simplify(std::vector<FoodModel>& foods) const {
    auto isFood = [](const FoodModel& food) { return IsFoodNoPlate(food.Name); };
    auto first = std::find_if(foods.begin(), foods.end(), isFood);
    if (foods.size() < 2 || first == foods.end()) return;
    const size_t least = first - foods.begin() + 1;
    size_t kept = foods.size() - std::min<size_t>(FoodCombiSubNum, foods.size() - least);
    while (kept > least && !isFood(foods[kept - 1])) --kept;
    foods.resize(kept);
}

// ---- DifficultyDataUtil --------------------------------------------------------------------------------

static DifficultyEffect Current() {
    return GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect();
}

Limits DifficultyDataUtil::GetDiffEffLimitsList(const LevelTargetInfo& targetInfo) {
    return Current().GetSpcLimitsList(targetInfo.Limits);
}
int32_t DifficultyDataUtil::GetDiffEffGoalNum(const LevelTargetInfo& targetInfo) {
    return Current().GetGoalNum(targetInfo);
}
float DifficultyDataUtil::GetDiffEffWaitSec(Tarvik::TimeDelta time) {
    return Current().GetWaitTime(time.Sec());
}

Limits DifficultyDataUtil::GetSuitableLimitTypes(const Limits& originalList) {
    Limits suitable;
    for (LevelLimitType type : LimitTypes)
        if (!Contains(originalList, type)) suitable.push_back(type);
    return suitable;
}

}  // namespace Zadodir
