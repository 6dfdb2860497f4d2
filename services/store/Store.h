// The platform's store: products with their prices, and payments.
//
// Answers come on the main thread, after the call has returned. They may come late, twice or never. A paid
// purchase is delivered again at each start of the game until it is confirmed.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/data/Enum.h"

namespace Services {

NAMED_ENUM(StoreFailure, PurchasingUnavailable = 0, ExistingPurchasePending = 1, ProductUnavailable = 2,
           SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5, DuplicateTransaction = 6,
           Unknown = 7)
NAMED_ENUM(StoreStartFailure, PurchasingUnavailable = 0, NoProductsAvailable = 1, AppNotKnown = 2)

struct StoreProduct {
    std::string Id;
    double Price = 0;
    std::string PriceText;  // in the player's currency and notation
    bool IsAvailable = true;
};

struct StorePurchase {
    std::string ProductId, TransactionId;
    // JSON. "Store" names the store, and "Payload" is JSON again. The payload of "GooglePlay" holds the
    // receipt as "json" and its "signature", which ReceiptSignature checks. The receipt names its
    // "productId", and the transaction as "orderId" or "purchaseToken".
    std::string Receipt;
};

class StoreListener : public Engine::Referable {
public:
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(StoreStartFailure reason) = 0;
    virtual void OnPurchased(const StorePurchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& productId, StoreFailure reason) = 0;
    // The payment waits until somebody else, such as a parent, has allowed it.
    virtual void OnPurchaseDeferred(const std::string& productId) = 0;
};

class Store : public Engine::Service<Store> {
public:
    virtual ~Store() = default;

    // `products` come with their ids and with the prices that the game expects.
    virtual void Initialize(const std::vector<StoreProduct>& products,
                            Engine::Ref<StoreListener> listener) = 0;
    // nullptr before OnInitialized and for an unknown product.
    virtual const StoreProduct* Find(const std::string& productId) const = 0;
    virtual void Buy(const std::string& productId) = 0;
    virtual void Confirm(const std::string& transactionId) = 0;  // call it when the player's goods are saved
    // Restore delivers the unconfirmed purchases again.
    virtual bool CanRestore() const = 0;
    virtual void Restore(const Engine::Callback<bool>& done) = 0;

    // The id of the store's user, for receipts that the cloud checks.
    virtual std::string UserId() const { return {}; }
    // The public key that checks the receipts' signatures. If it is empty, the game takes the
    // `GoogleApiPublicKey` of its `Configs`.
    virtual std::string ReceiptKey() const { return {}; }
};

}  // namespace Services
