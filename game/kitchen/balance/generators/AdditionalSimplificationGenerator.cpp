#include "game/kitchen/balance/generators/AdditionalSimplificationGenerator.h"

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/GameLogTag.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/generators/BalanceMath.h"
#include "game/kitchen/balance/generators/OrdersGenerator.h"

namespace Zadodir {

using Names = AdditionalSimplificationGenerator::Names;
using Tarvik::Contains;
using Tarvik::Log;

static int32_t Draw(size_t count) {
    return Engine::Random::Current().Int(0, static_cast<int32_t>(count));
}

AdditionalSimplificationGenerator::AdditionalSimplificationGenerator(
    const BalanceConfigProvider& configProvider, const IAutobalanceSettings& settingsProvider,
    OrdersGeneratorResult& ordersGeneratorResult, const DenSecGeneratorResult& denSecGeneratorResult,
    const DenSecGenerator& denSecGenerator)
    : _config(configProvider),
      _ordersResult(ordersGeneratorResult),
      _denSecResult(denSecGeneratorResult),
      _denSecGenerator(denSecGenerator),
      _level(*configProvider.TargetLevelInfo()),
      _losses(std::max(settingsProvider.AttemptCount() - 1, 0)),
      _tooMany(_losses - _level.Steps - configProvider.AutobalanceInfo().SimplifierOffset) {}

void AdditionalSimplificationGenerator::Generate(float& spawn, float difficulty, float& denOrder,
                                                 float& comboCooldown) const {
    if (_tooMany <= 0) return;
    try {
        TryAddCommonVisitors(denOrder, spawn);
        if (_losses < 1 || !_level.HasClock() || !_level.TargetInfo) return;
        if (_level.TargetInfo->Type == LevelTarget::money)
            comboCooldown *= _config.AutobalanceInfo().ComboExtender + 1;
        if (_level.TargetInfo->Type == LevelTarget::dish) AdjustDishTimeLevelParams();
        if (_level.TargetInfo->Type == LevelTarget::like)
            for (auto count = static_cast<int32_t>(_losses); count > 0; --count)
                if (AdjustLikesTimeLevelParams(spawn, difficulty, count, denOrder)) break;
    } catch (const std::exception& failure) {
        Log::TraceException(failure, false);
    }
}

// ---- Additional guests with the most frequent dishes ---------------------------------------------------

int64_t AdditionalSimplificationGenerator::MostCommonVisitors() const {
    const AutobalanceInfo& info = _config.AutobalanceInfo();
    const auto most = [this](int64_t min, int64_t max, int64_t minWithClock, int64_t maxWithClock) {
        return _level.HasClock() ? maxWithClock - minWithClock : max - min;
    };
    const LevelTarget target = _level.TargetInfo ? _level.TargetInfo->Type : LevelTarget::Unknown;
    switch (target) {
        case LevelTarget::dish:
            return most(info.MinExtraVisitorsDishes, info.MaxExtraVisitorsDishes,
                        info.MinExtraVisitorsDishesTime, info.MaxExtraVisitorsDishesTime);
        case LevelTarget::like:
            return most(info.MinExtraVisitorsLikes, info.MaxExtraVisitorsLikes,
                        info.MinExtraVisitorsLikesTime, info.MaxExtraVisitorsLikesTime);
        case LevelTarget::money:
            return most(info.MinExtraVisitorsPoints, info.MaxExtraVisitorsPoints,
                        info.MinExtraVisitorsPointsTime, info.MaxExtraVisitorsPointsTime);
        case LevelTarget::Unknown:
            Log::TraceErrorFormat(GameLogTag::Autobalance,
                                  "AdditionalSimplificationGenerator.TryAddCommonVisitors: Unsupported level "
                                  "target type '{0}'",
                                  target);
    }
    return 0;
}

void AdditionalSimplificationGenerator::TryAddCommonVisitors(float denOrder, float& meanSpawn) const {
    const int64_t count = std::min((_losses - _level.Steps + 1) / 2, MostCommonVisitors());
    if (count < 1) return;

    Names pair = GetTwoMaxAliases();
    std::stable_partition(pair.begin(), pair.end(),
                          [this](const std::string& alias) { return !IsFocus(alias); });
    std::vector<LevelOrderInfo>& orders = _ordersResult.Orders;
    if (_level.HasClock())  // more guests in the same time
        meanSpawn *= static_cast<float>(orders.size()) / static_cast<float>(orders.size() + count);
    float left = std::nearbyint(static_cast<float>(count) * denOrder);
    for (int64_t i = 0; i < count; ++i) {
        float size = std::clamp(std::nearbyint(left / static_cast<float>(count - i)), 0.0f, 3.0f);
        left -= size;
        LevelOrderInfo order;
        for (size_t j = 0; j < static_cast<size_t>(size); ++j) order.Aliases.push_back(pair[j % pair.size()]);
        orders.insert(orders.begin() + Draw(orders.size() + 1), std::move(order));
    }
}

Names AdditionalSimplificationGenerator::GetTwoMaxAliases() const {
    auto fail = [](const char* which) {
        std::string what =
            std::string("AdditionalSimplificationGenerator.GetTwoMaxAliases: Can't find aliases with ") +
            which + " aliasAmount";
        Log::TraceError(GameLogTag::Autobalance, what);
        throw Engine::Error(what);
    };
    float largest = 0, second = 0;
    Names aliases = GetMaxAliases(largest, -1);
    if (aliases.empty()) fail("max");
    if (aliases.size() > 1) {
        FilterAliases(aliases, 2);
        return aliases;
    }
    Names others = GetMaxAliases(second, largest);
    if (others.empty()) fail("second max");
    FilterAliases(others, 1);
    aliases.push_back(others[0]);
    return aliases;
}

Names AdditionalSimplificationGenerator::GetMaxAliases(float& maxAliasAmount, float ignoreAliasAmount) const {
    Names aliases;
    for (const auto& [alias, amount] : _denSecResult.AliasAmountsRaw) {
        if (NearlyEqual(amount, ignoreAliasAmount)) continue;
        if (!aliases.empty() && NearlyEqual(amount, maxAliasAmount)) {
            aliases.push_back(alias);
        } else if (aliases.empty() || amount > maxAliasAmount) {
            maxAliasAmount = amount;
            aliases = {alias};
        }
    }
    return aliases;
}

void AdditionalSimplificationGenerator::FilterAliases(Names& aliases, size_t maxAliases) const {
    for (size_t i = aliases.size(); i-- > 0 && aliases.size() > maxAliases;)
        if (IsFocus(aliases[i])) aliases.erase(aliases.begin() + static_cast<ptrdiff_t>(i));
    while (aliases.size() > maxAliases) aliases.erase(aliases.begin() + Draw(aliases.size()));
}

// ---- Levels with a clock -------------------------------------------------------------------------------

// Recalculates `denOrder` as after `loseCount` lost attempts. The orders stay as they are.
bool AdditionalSimplificationGenerator::AdjustLikesTimeLevelParams(float spawn, float difficulty,
                                                                   int32_t loseCount, float& denOrder) const {
    const AutobalanceInfo& info = _config.AutobalanceInfo();
    float easier =
        difficulty - info.DifficultyStepSize * static_cast<float>(loseCount - info.SimplifierOffset);
    easier = std::max(std::min(easier, info.DifficultyMax), info.DifficultyMin);
    float dishes = _denSecGenerator.Generate(easier).DenSec * spawn;
    if (!(dishes >= 1)) return false;
    denOrder = dishes;
    return true;
}

std::vector<std::string*> AdditionalSimplificationGenerator::RarestDishes(size_t count) const {
    std::vector<float> amounts;
    for (const auto& [alias, amount] : _denSecResult.AliasAmountsRaw) amounts.push_back(amount);
    std::sort(amounts.begin(), amounts.end());
    amounts.erase(std::unique(amounts.begin(), amounts.end(), &NearlyEqual), amounts.end());
    std::vector<std::string*> rarest;
    for (float amount : amounts) {
        std::vector<std::string*> candidates;
        for (LevelOrderInfo& order : _ordersResult.Orders)
            for (std::string& dish : order.Aliases) {
                const float* own = _denSecResult.AliasAmountsRaw.Find(dish);
                if (own && NearlyEqual(*own, amount)) candidates.push_back(&dish);
            }
        while (!candidates.empty() && rarest.size() < count) {
            auto pick = candidates.begin() + Draw(candidates.size());
            rarest.push_back(*pick);
            candidates.erase(pick);
        }
    }
    return rarest;
}

// Replaces rare dishes by frequent ones.
void AdditionalSimplificationGenerator::AdjustDishTimeLevelParams() const {
    const float most = std::nearbyint(_config.AutobalanceInfo().ModifiedDishesCoef *
                                      static_cast<float>(_ordersResult.Orders.size()));
    const auto count =
        static_cast<size_t>(std::clamp(static_cast<float>(_tooMany * 2), 0.0f, std::max(most, 0.0f)));
    if (count == 0) return;
    const Names pair = GetTwoMaxAliases();
    Names easy;
    for (size_t i = 0; i < count; ++i) easy.push_back(pair[i % pair.size()]);

    std::vector<std::string*> hard = RarestDishes(count);
    if (hard.size() < count)
        return Log::TraceErrorFormat(
            GameLogTag::Autobalance,
            "AdditionalSimplificationGenerator.AdjustDishTimeLevelParams: Can't find "
            "enough hard dishes for '{0} easy dishes",
            count);

    // A dish that is in both lists is not replaced, and replaces no other.
    const Names before = easy;
    auto isHard = [&](const std::string& alias) {
        return std::any_of(hard.begin(), hard.end(), [&](const std::string* dish) { return *dish == alias; });
    };
    std::erase_if(easy, isHard);
    std::erase_if(hard, [&](const std::string* dish) { return Contains(before, *dish); });
    if (easy.empty())
        return Log::TraceError(GameLogTag::Autobalance,
                               "AdditionalSimplificationGenerator.AdjustDishTimeLevelParams: no easy dishes "
                               "left after comparing with hard dishes");
    for (size_t i = 0; easy.size() < hard.size(); ++i) easy.push_back(std::string(easy[i]));
    for (std::string* dish : hard) {
        auto pick = easy.begin() + Draw(easy.size());
        *dish = *pick;
        easy.erase(pick);
    }
}

}  // namespace Zadodir
