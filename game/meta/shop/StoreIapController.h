// Sells the shop's products through the platform's store.
#pragma once

#include <map>

#include "game/meta/shop/IApController.h"
#include "game/meta/shop/PurchaseWrapper.h"

namespace Zadodir {

class PurchasesController;

class PurchaseDataProvider final : public IPurchaseDataProvider {
public:
    PurchaseDataProvider(PurchasesController& purchases, Services::Store& store)
        : _purchases(purchases), _store(store) {}

    bool HasInternetConnection() const override;
    bool ChecksReceiptsOnServer() const override;
    std::string ReceiptKey() const override;
    std::vector<Services::StoreProduct> GetProducts() const override;
    std::string GetProductIdByPurchaseName(const std::string& purchaseName) const override;
    // If several purchases share the product, returns the most expensive one, preferably of those on sale.
    std::string GetPurchaseNameByProductId(const std::string& productId) const override;
    bool IsGranted(const std::string& transactionId) const override;
    void WhenSaved(const Engine::Callback<>& action) const override;

private:
    PurchasesController& _purchases;
    Services::Store& _store;
};

class StoreIapController final : public IApController {
public:
    // Seconds of game time until an unanswered purchase counts as deferred.
    static constexpr float LongestPurchase = 60;

    // Without a store, the controller is never ready.
    StoreIapController(PurchasesController& purchases, Services::Store* store);
    ~StoreIapController() override;

    bool IsReady() override { return _wrapper && _wrapper->IsReady(); }
    void Initialize(const Completed& completed) override;
    void DeInit() override;
    void TryRestorePurchases() override;
    bool CanStartPurchase(const std::string& productId) override;
    bool IsPaying() const override { return !_pendingPromises.empty(); }
    bool IsAwaited(const SharedPurchase& purchase) const override;
    bool IsUnanswered(const SharedPurchase& purchase) const override;
    Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase, PlacementType placement,
                                                  const SharedOffer& offer) override;
    std::string GetPrice(const SharedPurchase& purchase) const override;

private:
    void OnPurchaseResult(const TransactionData& transaction);
    void StopWaiting(const std::string& productId, const Engine::Promise<PurchaseResult>& request);

    PurchasesController& _purchases;
    std::unique_ptr<PurchaseDataProvider> _dataProvider;
    std::unique_ptr<PurchaseWrapper> _wrapper;
    std::map<std::string, Engine::Promise<PurchaseResult>> _pendingPromises;  // by product id
    Completed _completed;
};

}  // namespace Zadodir
