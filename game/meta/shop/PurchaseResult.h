// The answer of a payment provider to a purchase: success or the reason for the failure, and a payment id.
#pragma once

#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

struct PurchaseResult {
    SharedPurchase Product;  // null if the shop doesn't know the product
    bool Success = false;
    PurchaseFailReason FailReason = PurchaseFailReason::Unknown;  // only valid after a failure
    SharedOffer SpecialOfferInfo;
    // The payment's id from the store or the publisher. Each id is granted once; an empty id isn't checked.
    std::string TransactionId;
};

}  // namespace Zadodir
