// The game's side of the platform's store: one transaction a product, receipts that are looked at before they count, and
// everything told once. What it has told of as completed is confirmed at the store as soon as that is saved, and comes
// again with the next start until then.
#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "framework/events/EventBus.h"
#include "services/store/Store.h"

namespace Zadodir {

NAMED_ENUM(IapServiceState, NotReady = 0, Initializing = 1, Ready = 2)
NAMED_ENUM(TransactionState, NONE = 0, PENDING = 1, COMPLETED = 2, FAILED = 3, CANCELLED = 4)

struct TransactionData {
    std::string ProductId, PurchaseName;
    std::string Signature, Receipt, UserId, TransactionId;
    TransactionState CurrentState = TransactionState::NONE;
    Services::StoreFailure FailureReason = Services::StoreFailure::Unknown;
    bool IsDeferred = false;       // it may still be paid
    std::string Offer, Placement;  // through which it was bought
};

// What the wrapper has to know of the game.
class IPurchaseDataProvider : public Engine::Referable {
public:
    virtual bool HasInternetConnection() const = 0;
    virtual bool ChecksReceiptsOnServer() const = 0;  // those of stores that don't sign them
    virtual std::string ReceiptKey() const = 0;       // to the signatures of all others
    virtual std::vector<Services::StoreProduct> GetProducts() const = 0;  // all that were ever sold
    virtual std::string GetProductIdByPurchaseName(const std::string& purchaseName) const = 0;  // or empty
    virtual std::string GetPurchaseNameByProductId(const std::string& productId) const = 0;     // or empty
    virtual bool IsGranted(const std::string& transactionId) const = 0;
    virtual void WhenSaved(const Engine::Callback<>& action) const = 0;
};

class PurchaseWrapper final : public Services::StoreListener {
public:
    Tarvik::EventBus<TransactionData> OnPurchaseResult;  // one for each that has ended

    PurchaseWrapper(Services::Store& store, IPurchaseDataProvider& game) : _store(store), _game(game) {}

    bool IsReady();        // if not, it tries to become so
    bool TryInitialize();  // whether it has begun to
    // False when it can't begin, and why. The offer and the placement come back with the result.
    bool TryStartBuyProduct(const std::string& purchaseName, const std::string& offer,
                            const std::string& placement, Services::StoreFailure& whyNot);
    void StopWaiting(const std::string& productId);  // it counts as deferred, and may still come
    bool IsUnanswered(const std::string& productId) const { return _pendingTransactions.contains(productId); }
    std::string GetPrice(const std::string& productId) const;  // or empty
    Engine::Promise<bool> TryRestorePurchases();

    void OnInitialized() override;
    void OnInitializeFailed(Services::StoreStartFailure reason) override;
    void OnPurchased(const Services::StorePurchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, Services::StoreFailure reason) override;
    void OnPurchaseDeferred(const std::string& productId) override;

private:
    static constexpr int MostTries = 4;
    static constexpr float LongestStart = 30;  // until it is tried again when somebody wants to buy

    void EndInitialization(bool isReady);
    TransactionData* Find(const std::string& productId);
    TransactionData* FindOrRestore(const std::string& productId);
    void Complete(const std::string& productId);
    void Fail(const std::string& productId, Services::StoreFailure reason);
    void Tell(const std::string& productId, bool isOver = true);
    void ConfirmWhenSaved(const std::string& transactionId);
    bool IsCurrent(const std::string& productId, const std::string& transactionId);
    void ValidateOnServer(const std::string& productId, const std::string& transactionId, int tries);
    void OnValidated(const std::string& productId, const std::string& reply);

    Services::Store& _store;
    IPurchaseDataProvider& _game;
    IapServiceState _serviceState = IapServiceState::NotReady;
    bool _notReadyBecauseNoItems = false;
    Engine::Promise<bool> _initialized;
    std::map<std::string, TransactionData> _pendingTransactions;  // by product
};

}  // namespace Zadodir
