// The saved state of the shop: the player's payments, and the offers that were shown.
#pragma once

#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "game/core/state/BaseState.h"

namespace Zadodir {

struct PaymentInfo {
    std::string ProductId, PurchaseName;
    float Price = 0;
    Engine::DateTime Timestamp;
    std::optional<std::string> SpecialOffer, SpecialOffersWave;
    std::optional<std::string> TransactionId;

    static void Describe(Engine::Fields<PaymentInfo>& f);
};

class PlayerPurchaseInfo {
public:
    // Of each pack that is paid with adverts, only the last purchase is kept.
    std::vector<PaymentInfo> Purchases;

    bool IsPayer() const { return TotalMoneySpent() > 0; }
    float TotalMoneySpent() const;
    const PaymentInfo* GetPurchaseWithMaxPrice() const;
    const PaymentInfo* MostExpensivePurchase() const { return GetPurchaseWithMaxPrice(); }
    const PaymentInfo* GetLastPurchase() const;
    int32_t GetPurchaseCount(const std::string& purchaseName) const;
    bool HasPurchase(const std::string& purchaseName) const { return GetPurchaseCount(purchaseName) > 0; }
    bool HasTransaction(const std::string& transactionId) const;
    void AddPurchase(PaymentInfo payment);

    static void Describe(Engine::Fields<PlayerPurchaseInfo>& f);

private:
    friend class PurchasesControllerState;
    float _writtenTotal = 0;  // for the save; the game itself adds up `Purchases`
};

struct PurchasesDayInfo {
    Engine::DateTime LastRefreshTime;
    Engine::OrderedMap<std::string, int32_t> SpecialOffersWaveShowCount;

    static void Describe(Engine::Fields<PurchasesDayInfo>& f);
};

class PurchasesControllerState final : public BaseState {
public:
    PlayerPurchaseInfo PlayerInfo;
    Engine::DateTime StarterPackShowDate;
    // The keys of the next three maps are names of offers. `OfferPurchases` has the purchase that was
    // chosen from each group.
    Engine::OrderedMap<std::string, Engine::DateTime> OfferShowTimes;
    Engine::OrderedMap<std::string, Engine::OrderedMap<std::string, std::string>> OfferPurchases;
    Engine::OrderedMap<std::string, int32_t> PurchasesInOfferCount;
    std::optional<PurchasesDayInfo> DayInfo;

    float TotalMoneySpent() const { return PlayerInfo.TotalMoneySpent(); }

    void PreSave() override { PlayerInfo._writtenTotal = TotalMoneySpent(); }
    static void Describe(Engine::Fields<PurchasesControllerState>& f);
};

}  // namespace Zadodir
