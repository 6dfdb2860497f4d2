#include "game/meta/shop/PurchaseWrapper.h"

#include "engine/core/Text.h"
#include "engine/platform/Json.h"
#include "engine/time/Task.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/JsonSerializer.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/messages/ShopEvents.h"
#include "services/store/ReceiptSignature.h"

namespace Zadodir {

using Engine::Json;
using Services::CloudReason;
using Services::StoreFailure;
using Tarvik::Log;
using Tarvik::LogTag;

// ---- Initialisation ----------------------------------------------------------------------------------

bool PurchaseWrapper::IsReady() {
    if (_serviceState != IapServiceState::Ready) {
        TryInitialize();
        return false;
    }
    // Without a way to check receipts, no purchase may start.
    if (_game.ChecksReceiptsOnServer()) return BrainCloudWrapperHolder::Instance().IsAuthenticated();
    return !_game.ReceiptKey().empty();
}

bool PurchaseWrapper::TryInitialize() {
    if (_serviceState != IapServiceState::NotReady) return false;
    if (!_game.HasInternetConnection()) {
        Log::TraceError(LogTag::IAP, "PurchaseWrapper.Initialize: Init failed: no internet connection");
        return false;
    }
    _serviceState = IapServiceState::Initializing;
    _initialized = {};
    const auto giveUp = [this, answer = _initialized] {
        if (answer.IsPending()) EndInitialization(false);
    };
    Engine::Tasks::Current().CallAfter(this, LongestStart, {this, giveUp}, Engine::TimeKind::Real);
    try {
        _store.Initialize(_game.GetProducts(), this);
        return true;
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        EndInitialization(false);
        return false;
    }
}

void PurchaseWrapper::EndInitialization(bool isReady) {
    _serviceState = isReady ? IapServiceState::Ready : IapServiceState::NotReady;
    const Engine::Promise<bool> initialized = _initialized;
    initialized.Resolve(isReady);
}
void PurchaseWrapper::OnInitialized() {
    _notReadyBecauseNoItems = false;
    EndInitialization(true);
    Tarvik::EventManager::Fire(Prices_Changed());
}
void PurchaseWrapper::OnInitializeFailed(Services::StoreStartFailure reason) {
    _notReadyBecauseNoItems = reason == Services::StoreStartFailure::NoProductsAvailable;
    Log::TraceWarningFormat(LogTag::IAP, "Can't initialize IAP. Reason: {0}", Engine::EnumName(reason));
    EndInitialization(false);
}

std::string PurchaseWrapper::GetPrice(const std::string& productId) const {
    const Services::StoreProduct* product = _store.Find(productId);
    return product ? product->PriceText : "";
}

// ---- Buying ------------------------------------------------------------------------------------------

bool PurchaseWrapper::TryStartBuyProduct(const std::string& purchaseName, const std::string& offer,
                                         const std::string& placement, StoreFailure& whyNot) {
    const std::string productId = _game.GetProductIdByPurchaseName(purchaseName);
    const auto refuse = [&](StoreFailure reason, const std::string& message) {
        Log::TraceError(LogTag::IAP, message);
        whyNot = reason;
        return false;
    };
    if (productId.empty())
        return refuse(
            StoreFailure::ProductUnavailable,
            "PurchaseWrapper.TryStartBuyProduct: Cannot find product id for '" + purchaseName + "'");
    if (!IsReady()) return refuse(StoreFailure::PurchasingUnavailable, "IAP isn't initialized");
    const TransactionData* known = Find(productId);
    if (known && known->CurrentState == TransactionState::PENDING) {
        Log::TraceError(
            LogTag::IAP,
            "PurchaseWrapper.TryStartBuyProduct: another transaction with same product id is in progress");
        return refuse(StoreFailure::ExistingPurchasePending,
                      "Product '" + productId + "' can't be purchased now. Transaction is already pending");
    }
    const Services::StoreProduct* product = _store.Find(productId);
    if (!product || !product->IsAvailable)
        return refuse(StoreFailure::ProductUnavailable, "Product '" + productId + "' not found");
    _pendingTransactions[productId] = {.ProductId = productId,
                                       .PurchaseName = purchaseName,
                                       .UserId = _store.UserId(),
                                       .CurrentState = TransactionState::PENDING,
                                       .Offer = offer,
                                       .Placement = placement};
    try {
        _store.Buy(productId);
    } catch (const std::exception& failure) {  // otherwise the product would stay pending
        _pendingTransactions.erase(productId);
        return refuse(StoreFailure::PurchasingUnavailable, failure.what());
    }
    return true;
}

TransactionData* PurchaseWrapper::Find(const std::string& productId) {
    const auto found = _pendingTransactions.find(productId);
    return found == _pendingTransactions.end() ? nullptr : &found->second;
}

// Reports the transaction. If it is over, it is removed first, because a listener may start the next
// purchase of the same product.
void PurchaseWrapper::Tell(const std::string& productId, bool isOver) {
    const TransactionData* found = Find(productId);
    if (!found) return;
    const TransactionData transaction = *found;
    if (isOver) _pendingTransactions.erase(productId);
    OnPurchaseResult.Fire(transaction);
}

void PurchaseWrapper::Complete(const std::string& productId) {
    TransactionData* transaction = Find(productId);
    if (!transaction) return;
    transaction->CurrentState = TransactionState::COMPLETED;
    const std::string transactionId = transaction->TransactionId;
    Tell(productId);
    if (_game.IsGranted(transactionId)) ConfirmWhenSaved(transactionId);
}

void PurchaseWrapper::ConfirmWhenSaved(const std::string& transactionId) {
    _game.WhenSaved({this, [this, transactionId] { _store.Confirm(transactionId); }});
}

void PurchaseWrapper::Fail(const std::string& productId, StoreFailure reason) {
    TransactionData* transaction = Find(productId);
    if (!transaction) return;
    transaction->FailureReason = reason;
    const bool isCancelled = reason == StoreFailure::UserCancelled;
    transaction->CurrentState = isCancelled ? TransactionState::CANCELLED : TransactionState::FAILED;
    if (!isCancelled)
        Log::TraceErrorFormat(LogTag::IAP, "Can't purchase '{0}': reason: {1}, transaction: '{2}'", productId,
                              Engine::EnumName(reason), transaction->TransactionId);
    // After `ExistingPurchasePending`, the earlier purchase of the product still waits for its answer, so the
    // transaction stays.
    Tell(productId, reason != StoreFailure::ExistingPurchasePending);
}

void PurchaseWrapper::OnPurchaseFailed(const std::string& productId, StoreFailure reason) {
    Fail(productId, reason);
}

void PurchaseWrapper::OnPurchaseDeferred(const std::string& productId) {
    Log::TraceErrorFormat(
        LogTag::IAP, "PurchaseWrapper.OnPurchaseDeferred: Product '{0}' purchase is deferred", productId);
    if (FindOrRestore(productId)) StopWaiting(productId);
}
void PurchaseWrapper::StopWaiting(const std::string& productId) {
    TransactionData* transaction = Find(productId);
    if (!transaction) return;
    transaction->CurrentState = TransactionState::FAILED;
    transaction->IsDeferred = true;
    Tell(productId, false);
    if (TransactionData* later = Find(productId)) later->IsDeferred = false;
}

// ---- Receipts ----------------------------------------------------------------------------------------

namespace {

struct ReceiptParts {
    std::string Store, Receipt, Signature;
    int64_t PurchaseState = 0;
    bool IsForThis = false;  // true if the receipt names the purchase's product and transaction
};

ReceiptParts PartsOf(const Services::StorePurchase& purchase) {
    ReceiptParts parts;
    try {
        const Json whole = Json::Parse(purchase.Receipt);
        constexpr auto text = &Tarvik::JsonExtensions::GetStr;
        parts.Store = text(whole, "Store");
        if (parts.Store == "AmazonApps") {
            parts.Receipt = purchase.TransactionId;
            return parts;
        }
        const Json payload = Json::Parse(text(whole, "Payload"));
        parts.Signature = text(payload, "signature");
        parts.Receipt = text(payload, "json");
        const Json receipt = Json::Parse(parts.Receipt);
        parts.IsForThis = text(receipt, "productId") == purchase.ProductId &&
                          (text(receipt, "orderId") == purchase.TransactionId ||
                           text(receipt, "purchaseToken") == purchase.TransactionId);
        const Json* state = receipt.Find("purchaseState");
        if (state && state->IsNumber()) parts.PurchaseState = state->AsInteger();
    } catch (const Engine::Error& fault) {
        Log::TraceError(LogTag::IAP, "PurchaseWrapper.ProcessPurchase: receipt JSON parse error");
        Log::TraceErrorFormat(LogTag::IAP, "Failed to parse receipt for '{0}': {1}", purchase.ProductId,
                              fault.what());
    }
    return parts;
}

}  // namespace

TransactionData* PurchaseWrapper::FindOrRestore(const std::string& productId) {
    if (TransactionData* known = Find(productId)) return known;
    const std::string name = _game.GetPurchaseNameByProductId(productId);
    if (name.empty()) {
        Log::TraceErrorFormat(LogTag::IAP,
                              "PurchaseWrapper.ProcessPurchase: cannot restore transaction data for '{0}'",
                              productId);
        return nullptr;
    }
    TransactionData& restored = _pendingTransactions[productId];
    restored = {.ProductId = productId, .PurchaseName = name, .UserId = _store.UserId()};
    return &restored;
}

void PurchaseWrapper::OnPurchased(const Services::StorePurchase& purchase) {
    static constexpr int64_t NotPaidYet = 4;
    if (purchase.ProductId.empty())
        return Log::TraceError(LogTag::IAP,
                               "PurchaseWrapper.ProcessPurchase: Invalid PurchaseEventArgs (no product id)");
    if (_game.IsGranted(purchase.TransactionId)) return ConfirmWhenSaved(purchase.TransactionId);
    const ReceiptParts receipt = PartsOf(purchase);
    const bool isOnServer = receipt.Store == "AmazonApps" && _game.ChecksReceiptsOnServer();
    const auto isSigned = [&] {
        return Services::ReceiptSignature::IsGood(_game.ReceiptKey(), receipt.Receipt, receipt.Signature);
    };
    if (!isOnServer && !(receipt.IsForThis && isSigned())) {
        Log::TraceError(LogTag::IAP, "Invalid receipt, not unlocking content");
        return Fail(purchase.ProductId, StoreFailure::SignatureInvalid);
    }
    TransactionData* transaction = FindOrRestore(purchase.ProductId);
    if (!transaction) return;
    transaction->Signature = receipt.Signature;
    transaction->Receipt = receipt.Receipt;
    transaction->TransactionId = purchase.TransactionId;
    if (receipt.Store == "GooglePlay" && receipt.PurchaseState == NotPaidYet) return;
    if (isOnServer) return ValidateOnServer(purchase.ProductId, purchase.TransactionId, 1);
    Complete(purchase.ProductId);
}

// ---- Receipts that only the server can check -----------------------------------------------------------

// False if the transaction has ended, or a later purchase of the same product has taken its place.
bool PurchaseWrapper::IsCurrent(const std::string& productId, const std::string& transactionId) {
    const TransactionData* present = Find(productId);
    return present && present->TransactionId == transactionId;
}

void PurchaseWrapper::ValidateOnServer(const std::string& productId, const std::string& transactionId,
                                       int tries) {
    if (!IsCurrent(productId, transactionId)) return;
    TransactionData& transaction = *Find(productId);
    transaction.CurrentState = TransactionState::PENDING;
    Json receipt;
    receipt["receiptId"] = transaction.Receipt;
    receipt["userId"] = transaction.UserId;
    const Engine::Ref<PurchaseWrapper> self = this;
    const auto onReply = [self, productId, transactionId](const std::string& reply) {
        if (self && self->IsCurrent(productId, transactionId)) self->OnValidated(productId, reply);
    };
    const auto onFailure = [=](int32_t status, int32_t code, const std::string& error) {
        if (!self || !self->IsCurrent(productId, transactionId)) return;
        Log::TraceErrorFormat(LogTag::IAP,
                              "PurchaseWrapper.OnValidationFailed: Product validation failed (status: {0}, "
                              "reasonCode: {1}, jsonError: {2})",
                              status, code, error);
        static constexpr float Pause = 5;
        const bool isRefused = code == CloudReason::Refused;
        if (isRefused) return self->Fail(productId, StoreFailure::SignatureInvalid);
        // The store delivers the purchase again with the next start of the game.
        if (tries == MostTries) return self->StopWaiting(productId);
        const auto again = [=] { self->ValidateOnServer(productId, transactionId, tries + 1); };
        Engine::Tasks::Current().CallAfter(self.Get(), Pause * static_cast<float>(tries), {self.Get(), again},
                                           Engine::TimeKind::Real);
    };
    BrainCloudWrapperHolder::Instance().Call("BrainCloudAppStore", "VerifyPurchase",
                                             {{"storeId", "amazon"}, {"jsonReceipt", receipt.ToText()}},
                                             onReply, onFailure);
}

// True if the server has processed the purchase now or before. An unreadable reply counts as false.
static bool IsVerified(const std::string& productId, const std::string& reply) {
    static constexpr int64_t ProcessedBefore = 100;
    try {
        const Json json = Json::Parse(reply);
        const Json* data = json.Find("data");
        const Json* summary = data ? data->Find("transactionSummary") : nullptr;
        const Json* unprocessed = summary ? summary->Find("unprocessedCount") : nullptr;
        const Json* details = summary ? summary->Find("transactionDetails") : nullptr;
        if (unprocessed && unprocessed->IsNumber() && unprocessed->AsInteger() == 0) return true;
        if (!details || details->GetItems().empty()) return false;
        const Json* code = details->GetItems()[0].Find("transactionResultCode");
        return code && code->IsNumber() && code->AsInteger() == ProcessedBefore;
    } catch (const Engine::Error& fault) {
        Log::TraceErrorFormat(LogTag::IAP, "Failed to parse receipt for '{0}': {1}", productId, fault.what());
        return false;
    }
}

void PurchaseWrapper::OnValidated(const std::string& productId, const std::string& reply) {
    IsVerified(productId, reply) ? Complete(productId) : Fail(productId, StoreFailure::SignatureInvalid);
}

// ---- Restoring ---------------------------------------------------------------------------------------

Engine::Promise<bool> PurchaseWrapper::TryRestorePurchases() {
    using Answer = Engine::Promise<bool>;
    if (!_store.CanRestore()) {
        Log::TraceError(LogTag::IAP, "Unsupported platform for manual restore purchase");
        return Answer::Resolved(false);
    }
    if (!_game.HasInternetConnection()) return Answer::Resolved(false);
    if (_serviceState == IapServiceState::Ready) {
        Answer restored;
        _store.Restore({this, [restored](bool isGood) { restored.Resolve(isGood); }});
        return restored;
    }
    if (_notReadyBecauseNoItems) return Answer::Resolved(true);
    TryInitialize();
    const Engine::Ref<PurchaseWrapper> self = this;
    return _initialized.Then([self](bool isReady) {
        return isReady && self ? self->TryRestorePurchases() : Answer::Resolved(false);
    });
}

}  // namespace Zadodir
