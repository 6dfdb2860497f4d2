// Buys in the platform's store and checks the receipts. A completed purchase is confirmed at the store when
// the game has saved it; until then, the store delivers it again with each start of the game.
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
    bool IsDeferred = false;  // set while `StopWaiting` reports the transaction
    std::string Offer, Placement;
};

class IPurchaseDataProvider : public Engine::Referable {
public:
    virtual bool HasInternetConnection() const = 0;
    virtual bool ChecksReceiptsOnServer() const = 0;  // for stores that don't sign their receipts
    virtual std::string ReceiptKey() const = 0;       // the public key that checks the signatures of receipts
    // All products of the catalogue, even if they aren't on sale.
    virtual std::vector<Services::StoreProduct> GetProducts() const = 0;
    virtual std::string GetProductIdByPurchaseName(const std::string& purchaseName) const = 0;
    virtual std::string GetPurchaseNameByProductId(const std::string& productId) const = 0;
    virtual bool IsGranted(const std::string& transactionId) const = 0;
    virtual void WhenSaved(const Engine::Callback<>& action) const = 0;
};

class PurchaseWrapper final : public Services::StoreListener {
public:
    // Reports purchases as completed, failed, cancelled or deferred.
    Tarvik::EventBus<TransactionData> OnPurchaseResult;

    PurchaseWrapper(Services::Store& store, IPurchaseDataProvider& game) : _store(store), _game(game) {}

    bool IsReady();  // tries to initialise the store if it isn't ready
    bool TryInitialize();
    // If it returns false, `whyNot` has the reason.
    bool TryStartBuyProduct(const std::string& purchaseName, const std::string& offer,
                            const std::string& placement, Services::StoreFailure& whyNot);
    // Reports the purchase as deferred; it may still be completed.
    void StopWaiting(const std::string& productId);
    bool IsUnanswered(const std::string& productId) const { return _pendingTransactions.contains(productId); }
    std::string GetPrice(const std::string& productId) const;
    Engine::Promise<bool> TryRestorePurchases();

    void OnInitialized() override;
    void OnInitializeFailed(Services::StoreStartFailure reason) override;
    void OnPurchased(const Services::StorePurchase& purchase) override;
    void OnPurchaseFailed(const std::string& productId, Services::StoreFailure reason) override;
    void OnPurchaseDeferred(const std::string& productId) override;

private:
    static constexpr int MostTries = 4;
    // Seconds until an unanswered initialisation counts as failed. The next `IsReady` then tries again.
    static constexpr float LongestStart = 30;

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
    std::map<std::string, TransactionData> _pendingTransactions;  // by product id
};

}  // namespace Zadodir
