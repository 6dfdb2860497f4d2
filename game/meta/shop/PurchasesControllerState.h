// What the player has bought, and what they have seen of the offers.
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
    std::optional<std::string> SpecialOffer, SpecialOffersWave;  // through which it was bought
    std::optional<std::string> TransactionId;                    // of who took the money

    static void Describe(Engine::Fields<PaymentInfo>& f);
};

class PlayerPurchaseInfo {
public:
    // In the order in which they came; of each pack for adverts the last one.
    std::vector<PaymentInfo> Purchases;

    bool IsPayer() const { return TotalMoneySpent() > 0; }  // what was had for an advert is here, too
    float TotalMoneySpent() const;
    const PaymentInfo* GetPurchaseWithMaxPrice() const;  // or none
    const PaymentInfo* MostExpensivePurchase() const { return GetPurchaseWithMaxPrice(); }
    const PaymentInfo* GetLastPurchase() const;
    int32_t GetPurchaseCount(const std::string& purchaseName) const;
    bool HasPurchase(const std::string& purchaseName) const { return GetPurchaseCount(purchaseName) > 0; }
    bool HasTransaction(const std::string& transactionId) const;
    void AddPurchase(PaymentInfo payment);

    static void Describe(Engine::Fields<PlayerPurchaseInfo>& f);

private:
    friend class PurchasesControllerState;
    float _writtenTotal = 0;  // for whoever reads the document; nobody here does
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
    // By the names of offers. The purchases are those that it chose, by the names of their groups.
    Engine::OrderedMap<std::string, Engine::DateTime> OfferShowTimes;
    Engine::OrderedMap<std::string, Engine::OrderedMap<std::string, std::string>> OfferPurchases;
    Engine::OrderedMap<std::string, int32_t> PurchasesInOfferCount;
    std::optional<PurchasesDayInfo> DayInfo;

    float TotalMoneySpent() const { return PlayerInfo.TotalMoneySpent(); }
    // A clock that was once ahead stops nothing. Whether there was such a time.
    bool KeepWithinTime(Engine::DateTime now);

    void PreSave() override { PlayerInfo._writtenTotal = TotalMoneySpent(); }
    static void Describe(Engine::Fields<PurchasesControllerState>& f);
};

}  // namespace Zadodir
