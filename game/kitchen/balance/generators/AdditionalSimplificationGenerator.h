// Simplifies a generated level that was lost too often.
#pragma once

#include <string>
#include <vector>

#include "game/kitchen/balance/generators/AutobalanceSettings.h"
#include "game/kitchen/balance/generators/DenSecGenerator.h"

namespace Zadodir {

struct LevelInfo;
struct OrdersGeneratorResult;

class AdditionalSimplificationGenerator {
public:
    using Names = std::vector<std::string>;

    // Generate changes the orders in `ordersGeneratorResult`.
    AdditionalSimplificationGenerator(const BalanceConfigProvider& configProvider,
                                      const IAutobalanceSettings& settingsProvider,
                                      OrdersGeneratorResult& ordersGeneratorResult,
                                      const DenSecGeneratorResult& denSecGeneratorResult,
                                      const DenSecGenerator& denSecGenerator);

    void Generate(float& spawn, float difficulty, float& denOrder, float& comboCooldown) const;

    // ---- The steps of Generate
    void TryAddCommonVisitors(float denOrder, float& meanSpawn) const;
    void AdjustDishTimeLevelParams() const;
    bool AdjustLikesTimeLevelParams(float spawn, float difficulty, int32_t loseCount, float& denOrder) const;
    Names GetTwoMaxAliases() const;  // the two most frequent dishes; throws if there are fewer

private:
    int64_t MostCommonVisitors() const;  // the largest number of guests that may be added
    std::vector<std::string*> RarestDishes(size_t count) const;  // pointers into the orders
    Names GetMaxAliases(float& maxAliasAmount, float ignoreAliasAmount) const;
    void FilterAliases(Names& aliases, size_t maxAliases) const;
    bool IsFocus(const std::string& alias) const { return _denSecResult.FocusFoods.Contains(alias); }

    const BalanceConfigProvider& _config;
    OrdersGeneratorResult& _ordersResult;
    const DenSecGeneratorResult& _denSecResult;
    const DenSecGenerator& _denSecGenerator;
    const LevelInfo& _level;
    int64_t _losses;
    int64_t _tooMany;  // losses beyond the level's Steps plus SimplifierOffset
};

}  // namespace Zadodir
