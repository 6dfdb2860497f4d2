// Estimates how many dishes a second the player can serve, in total and of each kind.
#pragma once

#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"

namespace Zadodir {

class BalanceConfigProvider;

// Amounts are dishes per second, by the dishes' names.
struct DenSecGeneratorResult {
    using Amounts = Engine::OrderedMap<std::string, float>;

    float DenSec = 0;
    Amounts AliasAmounts;
    Amounts AliasAmountsRaw;  // the amounts before AdjustFocus changes them
    // AdditionalSimplificationGenerator prefers other dishes to these; always empty at present
    Amounts FocusFoods;
};

class DenSecGenerator {
public:
    using Names = std::vector<std::string>;

    explicit DenSecGenerator(const BalanceConfigProvider& configProvider) : _config(configProvider) {}

    Names GetDishes() const;  // dishes that can be made at BalanceConfigProvider::TargetLevel

    DenSecGeneratorResult Generate(float difficulty) const;
    float CalcTapTime(float difficulty) const;  // in seconds

private:
    struct AliasParams {
        std::string Name;
        Names Machines;
        float FocusWeight = 0;  // 0: the dish isn't treated as new
        float PerSec = 0;       // dishes per second
        float TapPerSec = 0;    // seconds of tapping for PerSec dishes
        float Amount = 0;

        void SetTime(float seconds, float tapTime);
    };
    using Aliases = std::vector<AliasParams>;

    void SetFocusWeights(Aliases& aliases) const;
    void SetTimes(Aliases& aliases, float tapTime) const;
    void AdjustFocus(Aliases& aliases, float total) const;

    const BalanceConfigProvider& _config;
};

}  // namespace Zadodir
