#include "game/meta/shop/StoreIapController.h"

#include <algorithm>

#include "engine/platform/Device.h"
#include "engine/time/Task.h"
#include "framework/events/EventManager.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"

namespace Zadodir {

using Engine::Promise;
using Services::StoreFailure;
using Tarvik::EventManager;

// ---- The game's side of the store --------------------------------------------------------------------

bool PurchaseDataProvider::HasInternetConnection() const {
    return Engine::Device::Current().IsOnline();
}
bool PurchaseDataProvider::ChecksReceiptsOnServer() const {
    return Configs::IsAmazon();
}
std::string PurchaseDataProvider::ReceiptKey() const {
    const std::string own = _store.ReceiptKey();
    return own.empty() ? Configs::Current().GoogleApiPublicKey : own;
}

std::vector<Services::StoreProduct> PurchaseDataProvider::GetProducts() const {
    std::vector<Services::StoreProduct> products;
    for (const PurchaseInfo& purchase : _purchases.Config()->Purchases)
        products.push_back({_purchases.GetFullProductId(purchase.ProductId), purchase.PriceTier});
    return products;
}

std::string PurchaseDataProvider::GetProductIdByPurchaseName(const std::string& purchaseName) const {
    const SharedPurchase purchase = _purchases.GetPurchaseInfo(purchaseName);
    return purchase ? _purchases.GetFullProductId(purchase->ProductId) : "";
}

std::string PurchaseDataProvider::GetPurchaseNameByProductId(const std::string& productId) const {
    std::vector<SharedPurchase> candidates = _purchases.GetActivePurchasesWithProductId(productId);
    if (candidates.empty())
        for (const PurchaseInfo& purchase : _purchases.Config()->Purchases)
            if (_purchases.GetFullProductId(purchase.ProductId) == productId)
                candidates.push_back(PartOf(_purchases.Config(), &purchase));
    const auto dearest =
        std::ranges::max_element(candidates, {}, [](const auto& each) { return each->PriceTier; });
    return dearest == candidates.end() ? "" : (*dearest)->Name;
}

bool PurchaseDataProvider::IsGranted(const std::string& transactionId) const {
    return _purchases.IsGranted(transactionId);
}
void PurchaseDataProvider::WhenSaved(const Engine::Callback<>& action) const {
    _purchases.Owner().WhenSaved(action);
}

// ---- Requests ----------------------------------------------------------------------------------------

StoreIapController::StoreIapController(PurchasesController& purchases, Services::Store* store)
    : _purchases(purchases) {
    if (!store) return;
    _dataProvider = std::make_unique<PurchaseDataProvider>(purchases, *store);
    _wrapper = std::make_unique<PurchaseWrapper>(*store, *_dataProvider);
}
StoreIapController::~StoreIapController() = default;

void StoreIapController::Initialize(const Completed& completed) {
    _completed = completed;
    if (!_wrapper) return;
    _wrapper->OnPurchaseResult.Subscribe(this, &StoreIapController::OnPurchaseResult);
    _wrapper->TryInitialize();
}
void StoreIapController::DeInit() {
    if (_wrapper) _wrapper->OnPurchaseResult.Unsubscribe(this, &StoreIapController::OnPurchaseResult);
}
void StoreIapController::TryRestorePurchases() {
    if (_wrapper) _wrapper->TryRestorePurchases();
}
bool StoreIapController::CanStartPurchase(const std::string& productId) {
    return !_pendingPromises.contains(productId) && IsReady();
}
bool StoreIapController::IsAwaited(const SharedPurchase& purchase) const {
    return _pendingPromises.contains(_purchases.GetFullProductId(purchase->ProductId));
}
bool StoreIapController::IsUnanswered(const SharedPurchase& purchase) const {
    return _wrapper && _wrapper->IsUnanswered(_purchases.GetFullProductId(purchase->ProductId)) &&
           !IsAwaited(purchase);
}
std::string StoreIapController::GetPrice(const SharedPurchase& purchase) const {
    return purchase && _wrapper ? _wrapper->GetPrice(_purchases.GetFullProductId(purchase->ProductId)) : "";
}

static PurchaseFailReason ConvertFailureReason(StoreFailure reason, bool isDeferred) {
    if (isDeferred) return PurchaseFailReason::PurchaseDeferred;
    return reason >= StoreFailure::Unknown ? PurchaseFailReason::Unknown
                                           : static_cast<PurchaseFailReason>(reason);
}

Promise<PurchaseResult> StoreIapController::StartPurchase(const SharedPurchase& purchase,
                                                          PlacementType placement, const SharedOffer& offer) {
    const auto refuse = [&](StoreFailure reason) {
        const PurchaseResult result{purchase, false, ConvertFailureReason(reason, false), offer, {}};
        EventManager::Fire(Purchase_Finished{purchase, false, result.FailReason, offer});
        return Promise<PurchaseResult>::Resolved(result);
    };
    const std::string productId =
        purchase && _wrapper ? _dataProvider->GetProductIdByPurchaseName(purchase->Name) : "";
    if (productId.empty()) {
        if (purchase && _wrapper)
            Tarvik::Log::TraceErrorFormat(
                Tarvik::LogTag::IAP, "StoreIapController.StartPurchase: no product id for purchaseName '{0}'",
                purchase->Name);
        return refuse(StoreFailure::ProductUnavailable);
    }
    if (const auto waiting = _pendingPromises.find(productId); waiting != _pendingPromises.end())
        return waiting->second;

    const Promise<PurchaseResult> request = _pendingPromises[productId] = {};
    StoreFailure whyNot{};
    if (!_wrapper->TryStartBuyProduct(purchase->Name, offer ? offer->Name : "", Engine::EnumName(placement),
                                      whyNot)) {
        _pendingPromises.erase(productId);
        return refuse(whyNot);
    }
    EventManager::Fire(Purchase_Started{purchase->Name, purchase->ProductId});
    const auto stopWaiting = [this, productId, request] { StopWaiting(productId, request); };
    Engine::Tasks::Current().CallAfter(this, LongestPurchase, {this, stopWaiting});
    return request;
}

void StoreIapController::StopWaiting(const std::string& productId, const Promise<PurchaseResult>& request) {
    if (request.IsPending()) _wrapper->StopWaiting(productId);
}

// Grants the goods before the promise is resolved, and also if there is no promise any more.
void StoreIapController::OnPurchaseResult(const TransactionData& transaction) {
    const SharedPurchase product = _purchases.FindPurchase(transaction.PurchaseName, transaction.ProductId);
    const SharedOffer offer =
        _purchases.Owner().Get<SpecialOffersController>().GetSpecialOfferOfOfferName(transaction.Offer);
    PurchaseResult result{product, transaction.CurrentState == TransactionState::COMPLETED,
                          ConvertFailureReason(transaction.FailureReason, transaction.IsDeferred), offer,
                          transaction.TransactionId};
    const auto waiting = _pendingPromises.find(transaction.ProductId);
    const bool isAwaited = waiting != _pendingPromises.end();
    if (!isAwaited && !result.Success) return;
    const Promise<PurchaseResult> request = isAwaited ? waiting->second : Promise<PurchaseResult>();
    if (isAwaited) _pendingPromises.erase(waiting);
    if (result.Success && isAwaited && product)
        EventManager::Fire(AnalyticsRevenue{transaction.ProductId, 1, product->PriceTier, true});
    const auto placement = Tarvik::EnumFactory<PlacementType>::Parse(
        transaction.Placement.empty() ? "Unknown" : transaction.Placement);
    // If the goods can't be granted now, the store will deliver the purchase again.
    if (result.Success && !(_completed && _completed(result, placement))) {
        result.Success = false;
        result.FailReason = PurchaseFailReason::PurchaseDeferred;
    }
    request.Resolve(result);
    EventManager::Fire(Purchase_Finished{product, result.Success, result.FailReason, offer});
}

}  // namespace Zadodir
