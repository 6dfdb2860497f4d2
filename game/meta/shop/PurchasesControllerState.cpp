#include "game/meta/shop/PurchasesControllerState.h"

#include <algorithm>

namespace Zadodir {

using Engine::DateTime;

void PaymentInfo::Describe(Engine::Fields<PaymentInfo>& f) {
    f.Value("ProductId", &PaymentInfo::ProductId);
    f.Value("PurchaseName", &PaymentInfo::PurchaseName);
    f.Value("Price", &PaymentInfo::Price);
    f.Value("Timestamp", &PaymentInfo::Timestamp);
    f.Value("SpecialOffer", &PaymentInfo::SpecialOffer);
    f.Value("SpecialOffersWave", &PaymentInfo::SpecialOffersWave);
    f.Value("TransactionId", &PaymentInfo::TransactionId);
}

void PlayerPurchaseInfo::Describe(Engine::Fields<PlayerPurchaseInfo>& f) {
    f.List("Purchases", &PlayerPurchaseInfo::Purchases);
    f.Value("TotalMoneySpent", &PlayerPurchaseInfo::_writtenTotal);
}

void PurchasesDayInfo::Describe(Engine::Fields<PurchasesDayInfo>& f) {
    f.Value("LastRefreshTime", &PurchasesDayInfo::LastRefreshTime);
    f.Value("SpecialOffersWaveShowCount", &PurchasesDayInfo::SpecialOffersWaveShowCount);
}

void PurchasesControllerState::Describe(Engine::Fields<PurchasesControllerState>& f) {
    f.Base<BaseState>();
    f.Value("PlayerInfo", &PurchasesControllerState::PlayerInfo);
    f.Value("StarterPackShowDate", &PurchasesControllerState::StarterPackShowDate);
    f.Value("OfferShowTimes", &PurchasesControllerState::OfferShowTimes);
    f.Value("OfferPurchases", &PurchasesControllerState::OfferPurchases);
    f.Value("PurchasesInOfferCount", &PurchasesControllerState::PurchasesInOfferCount);
    f.Value("DayInfo", &PurchasesControllerState::DayInfo);
}

// ---- The payments ------------------------------------------------------------------------------------

// A purchase for an advert replaces the earlier ones of the same pack: there can be thousands in a year.
void PlayerPurchaseInfo::AddPurchase(PaymentInfo payment) {
    const auto isForAdvert = [&](const PaymentInfo& each) {
        return each.Price <= 0 && !each.TransactionId && each.PurchaseName == payment.PurchaseName;
    };
    if (isForAdvert(payment)) std::erase_if(Purchases, isForAdvert);
    Purchases.push_back(std::move(payment));
}

float PlayerPurchaseInfo::TotalMoneySpent() const {
    float total = 0;
    for (const PaymentInfo& payment : Purchases) total += payment.Price;
    return total;
}

const PaymentInfo* PlayerPurchaseInfo::GetPurchaseWithMaxPrice() const {
    const auto dearest = std::ranges::max_element(Purchases, {}, &PaymentInfo::Price);
    return dearest == Purchases.end() ? nullptr : &*dearest;
}

const PaymentInfo* PlayerPurchaseInfo::GetLastPurchase() const {
    const PaymentInfo* last = nullptr;
    for (const PaymentInfo& payment : Purchases)
        if (!last || payment.Timestamp >= last->Timestamp) last = &payment;
    return last;
}

int32_t PlayerPurchaseInfo::GetPurchaseCount(const std::string& purchaseName) const {
    if (purchaseName.empty()) return 0;
    return static_cast<int32_t>(std::ranges::count(Purchases, purchaseName, &PaymentInfo::PurchaseName));
}

bool PlayerPurchaseInfo::HasTransaction(const std::string& transactionId) const {
    return !transactionId.empty() &&
           std::ranges::find(Purchases, transactionId, &PaymentInfo::TransactionId) != Purchases.end();
}

}  // namespace Zadodir
