// The wallet for windows and managers: checks whether a price can be paid, pays it, and tells how many gems
// replace missing coins.
#pragma once

#include <compare>
#include <string>
#include <string_view>

#include "game/core/basics/CoreTypes.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

struct SoftPackageInfo;

struct CurrencyPrice {
    int32_t PriceSoft = 0;
    int32_t PriceHard = 0;

    CurrencyPrice(int32_t soft, int32_t hard) : PriceSoft(soft), PriceHard(hard) {}
    CurrencyPrice(CurrencyType type, int32_t price)
        : PriceSoft(type == CurrencyType::Soft ? price : 0),
          PriceHard(type == CurrencyType::Hard ? price : 0) {}

    bool operator==(const CurrencyPrice&) const = default;
    std::string ToString() const;  // "soft: 30, hard: 10"
};

class CurrencyManager final : public SceneManager<CurrencyManager> {
public:
    int32_t GetCurrencyValue(CurrencyType type) const;
    bool IsEnough(CurrencyType type, int32_t count) const { return GetCurrencyValue(type) >= count; }
    // The part of `price` that the player can't pay.
    int32_t GetCurrencyCountToBuy(CurrencyType type, int32_t price) const;
    bool TrySpendCurrency(CurrencyType type, int32_t count, int32_t& insufficientCount,
                          std::string_view sink);
    void AddCurrency(CurrencyType type, int32_t count, std::string_view source);

    // Opens the shop. `requiredCount` is what the player lacks for a purchase, or -1 without one.
    void ShowCurrencyStoreWindow(CurrencyType type, int32_t requiredCount);

    float HardToSoftConvertCoef() const;
    int32_t ConvertSoftToHard(int32_t softValue) const;
    // The price in which missing soft currency is replaced by hard.
    CurrencyPrice GetConvertedCurrencyPrice(const CurrencyPrice& price) const;
    bool TryBuySoftCurrency(const SoftPackageInfo& package);
};

}  // namespace Zadodir
