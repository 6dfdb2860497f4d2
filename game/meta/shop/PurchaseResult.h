// The answer of a payment provider to a purchase.
#pragma once

#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

struct PurchaseResult {
    SharedPurchase Product;  // null if the shop doesn't know the product
    bool Success = false;
    PurchaseFailReason FailReason = PurchaseFailReason::Unknown;  // only valid after a failure
    SharedOffer SpecialOfferInfo;
    // The payment's id from the store or the publisher; may be empty.
    std::string TransactionId;
};

}  // namespace Zadodir
