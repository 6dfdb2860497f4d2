// How a purchase has ended.
#pragma once

#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

struct PurchaseResult {
    SharedPurchase Product;  // none when the shop doesn't know it
    bool Success = false;
    PurchaseFailReason FailReason = PurchaseFailReason::Unknown;  // means nothing after a success
    SharedOffer SpecialOfferInfo;                                 // through which it was bought; or none
    std::string TransactionId;  // of who took the money: each is granted once. Empty: nobody gave it one.
};

}  // namespace Zadodir
