// A store in which nothing costs money. It keeps purchases in "store.json" in the player's folder until the
// game confirms them.
#pragma once

#include <map>

#include "services/StandIn.h"
#include "services/store/ReceiptSignature.h"
#include "services/store/Store.h"

namespace Services {

// How the store answers. Deferred: the purchase waits for AllowDeferred. Forged: the receipt's signature is
// wrong. Pending: the purchase is delivered, but also reported as failed. Empty: Initialize fails, as if
// there were no products.
NAMED_ENUM(StoreMood, Fine, Cancelled, Declined, Deferred, Forged, Pending, Empty)

class LocalStore final : public Store, public StandIn {
public:
    StoreMood Payments = StoreMood::Fine;
    std::string Kind = "GooglePlay";  // the store's name in receipts; the game also knows "AmazonApps"

    LocalStore();

    void AllowDeferred();
    size_t CountUnconfirmed() const { return _paid.size(); }
    size_t CountSold() const { return static_cast<size_t>(_sold); }

    void Initialize(const std::vector<StoreProduct>& products, Engine::Ref<StoreListener> listener) override;
    const StoreProduct* Find(const std::string& productId) const override;
    void Buy(const std::string& productId) override;
    void Confirm(const std::string& transactionId) override;
    bool CanRestore() const override;
    void Restore(const Engine::Callback<bool>& done) override;
    std::string UserId() const override { return "local"; }
    std::string ReceiptKey() const override { return Signer().PublicKey(); }

private:
    static const ReceiptSigner& Signer();
    void Deliver(const std::string& transactionId, bool isForged = false);
    void DeliverAll();
    void Fail(const std::string& productId, StoreFailure reason);
    void Defer(const std::string& productId);
    void Save() const;

    std::vector<StoreProduct> _products;
    Engine::Ref<StoreListener> _listener;
    // The products of unconfirmed purchases, by transaction.
    std::map<std::string, std::string> _paid;
    std::vector<std::string> _deferred;
    int64_t _sold = 0;
};

}  // namespace Services
