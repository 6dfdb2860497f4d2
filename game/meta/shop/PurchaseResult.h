// The result of a purchase.
#pragma once

#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

struct PurchaseResult {
    SharedPurchase Product;  // null if the shop doesn't know the product
    bool Success = false;
    PurchaseFailReason FailReason = PurchaseFailReason::Unknown;  // only valid after a failure
    // The offer in which the product was bought; may be null.
    SharedOffer SpecialOfferInfo;
    // The id from the store or the publisher; empty if there is none. Each transaction is granted once.
    std::string TransactionId;
};

}  // namespace Zadodir
