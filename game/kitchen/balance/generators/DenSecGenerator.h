// How many dishes a second the player can be expected to serve, and how they are shared out among the level's dishes.
#pragma once

#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"

namespace Zadodir {

class BalanceConfigProvider;

// All by the names of dishes, in dishes a second.
struct DenSecGeneratorResult {
    using Amounts = Engine::OrderedMap<std::string, float>;

    float DenSec = 0;
    Amounts AliasAmounts;
    Amounts AliasAmountsRaw;  // as if nothing were new
    Amounts FocusFoods;       // new dishes that must not be taken for common ones; there are none at present
};

class DenSecGenerator {
public:
    using Names = std::vector<std::string>;

    explicit DenSecGenerator(const BalanceConfigProvider& configProvider) : _config(configProvider) {}

    Names GetDishes() const;  // that can be made at the level

    DenSecGeneratorResult Generate(float difficulty) const;
    float CalcTapTime(float difficulty) const;  // seconds

private:
    struct AliasParams {
        std::string Name;
        Names Machines;
        float FocusWeight = 0;  // 0: nothing about it is new
        float PerSec = 0;       // that its machines deliver
        float TapPerSec = 0;    // seconds of tapping for these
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
