// The result of a purchase.
#pragma once

#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

struct PurchaseResult {
    SharedPurchase Product;  // null if the shop doesn't know the product
    bool Success = false;
    PurchaseFailReason FailReason = PurchaseFailReason::Unknown;  // only valid after a failure
    // The offer in which it was bought; may be null.
    SharedOffer SpecialOfferInfo;
    // Of the store or the publisher; each transaction is granted once. Empty: there is none.
    std::string TransactionId;
};

}  // namespace Zadodir
