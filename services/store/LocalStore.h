// The store's stand-in that the game ships with. Nothing costs money there. Purchases lie in "store.json" in
// the player's folder until the game has confirmed them.
#pragma once

#include <map>

#include "services/StandIn.h"
#include "services/store/ReceiptSignature.h"
#include "services/store/Store.h"

namespace Services {

// The outcome of the next purchases. Deferred: AllowDeferred completes them. Forged: the receipt's signature
// is wrong. Pending: the purchase is reported as failed because an earlier one is pending, and is delivered
// after that. Empty: there are no products.
NAMED_ENUM(StoreMood, Fine, Cancelled, Declined, Deferred, Forged, Pending, Empty)

class LocalStore final : public Store, public StandIn {
public:
    StoreMood Payments = StoreMood::Fine;
    std::string Kind = "GooglePlay";  // the store that receipts name; the game also knows "AmazonApps"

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
    // products by their transactions' ids, until they are confirmed
    std::map<std::string, std::string> _paid;
    std::vector<std::string> _deferred;
    int64_t _sold = 0;
};

}  // namespace Services
