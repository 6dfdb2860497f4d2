// The player's coins, gems and medals.
#pragma once

#include <string_view>

#include "engine/core/OrderedMap.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class CurrencyControllerState final : public BaseState {
public:
    Engine::OrderedMap<CurrencyType, int32_t> Currencies;

    static void Describe(Engine::Fields<CurrencyControllerState>& f);
};

class CurrencyController final : public StateControllerOf<CurrencyControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    const Engine::OrderedMap<CurrencyType, int32_t>& Currencies() const { return State->Currencies; }
    int32_t GetCurrencyValue(CurrencyType type) const;

    // `source` and `sink` say in a word where the money comes from or goes to: "shop", "decor", "upgrade",
    // "boost", "energy" …
    void AddCurrency(CurrencyType type, int32_t value, std::string_view source);
    // The player's amount never falls below 0.
    void SpendCurrency(CurrencyType type, int32_t value, std::string_view sink);

private:
    void Change(CurrencyType type, int64_t after, int32_t asked, bool adds, std::string_view tag);
};

}  // namespace Zadodir
