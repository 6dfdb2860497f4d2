/*
 * Takes purchases without payment and reports them to the listener through Later. Buy gives a paid
 * purchase a transaction id, saves it and delivers a signed receipt; the purchase then stays in
 * _paid until Confirm removes it. Deferred purchases wait as bare product ids until AllowDeferred
 * turns them into paid ones. Initialize and Restore deliver again what is left, and the
 * constructor brings the same state back from the file.
 */
#include "services/store/LocalStore.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "engine/platform/Device.h"

namespace Services {

using Engine::Json;

static constexpr const char* OwnFile = "store.json";

LocalStore::LocalStore() {
    TakeOwnFile(OwnFile, [this](const Json& kept) {
        // The count has to outlast a restart, as transaction ids are made from it and would
        // otherwise repeat. A missing member leaves its field as it is.
        if (const Json* sold = kept.Find("sold")) _sold = sold->AsInteger();
        if (const Json* paid = kept.Find("paid"))
            for (const auto& [transaction, product] : paid->GetMembers())
                _paid[transaction] = product.AsText();
        if (const Json* deferred = kept.Find("deferred"))
            for (const Json& product : deferred->GetItems()) _deferred.push_back(product.AsText());
    });
}

void LocalStore::Save() const {
    Json kept;
    kept["sold"] = _sold;
    // Set even when nothing is paid, since the loop below would then not create the member.
    kept["paid"] = Json::NewObject();
    for (const auto& [transaction, product] : _paid) kept["paid"][transaction] = product;
    kept["deferred"] = Json::NewList();
    for (const std::string& product : _deferred) kept["deferred"].Add(product);
    WriteOwnFile(OwnFile, kept);
}

const ReceiptSigner& LocalStore::Signer() {
    // One key pair for the whole process, made at first use, so that ReceiptKey fits the receipts
    // that Deliver signs. Signatures are not saved: after a restart, Deliver signs the kept
    // purchases with the new key.
    static const ReceiptSigner signer;
    return signer;
}

// ---- Products ----------------------------------------------------------------------------------------

// For some languages of the device, the price is in another currency, at a rough rate.
static std::string PriceText(double dollars) {
    using enum Engine::SystemLanguage;
    const auto withCents = [&](const char* comma) {
        const auto cents = static_cast<int64_t>(std::lround(dollars * 100));
        // Cents below 10 need the zero: 2.05 gives 205 cents, so "2", the comma, "0" and "5".
        return Engine::ToText(cents / 100) + comma + (cents % 100 < 10 ? "0" : "") +
               Engine::ToText(cents % 100);
    };
    switch (Engine::Device::Current().Language) {
        case German:
        case French:
            return withCents(",") + " €";
        case Russian:
            // Rounds to tens and takes one off: 1.99 * 90 / 10 is 17.91, rounded 18, which makes
            // 179.
            return Engine::ToText(static_cast<int64_t>(std::lround(dollars * 90 / 10) * 10 - 1)) + " ₽";
        case Chinese:
        case ChineseSimplified:
            // Rounds up to whole yuan: 1.99 * 6 is 11.94, which makes 12.
            return "¥" + Engine::ToText(static_cast<int64_t>(std::ceil(dollars * 6)));
        default:
            return "$" + withCents(".");
    }
}

void LocalStore::Initialize(const std::vector<StoreProduct>& products, Engine::Ref<StoreListener> listener) {
    _listener = std::move(listener);
    if (Answers == Mood::Failing || Payments == StoreMood::Empty) {
        const auto reason = Payments == StoreMood::Empty ? StoreStartFailure::NoProductsAvailable
                                                         : StoreStartFailure::PurchasingUnavailable;
        return Later([this, reason] {
            if (_listener) _listener->OnInitializeFailed(reason);
        });
    }
    Later([this, products] {
        // The products are set only when the answer runs, which is why Find returns nullptr until
        // then.
        _products = products;
        for (StoreProduct& product : _products) product.PriceText = PriceText(product.Price);
        if (_listener) _listener->OnInitialized();
        DeliverAll();
    });
}

const StoreProduct* LocalStore::Find(const std::string& productId) const {
    // The result points into _products and is good only until another Initialize replaces the
    // list.
    const auto found = std::ranges::find(_products, productId, &StoreProduct::Id);
    return found == _products.end() ? nullptr : &*found;
}

// ---- Buying ------------------------------------------------------------------------------------------

void LocalStore::Fail(const std::string& productId, StoreFailure reason) {
    Later([this, productId, reason] {
        // The listener is looked up when the answer runs, so it is the one from the latest
        // Initialize.
        if (_listener) _listener->OnPurchaseFailed(productId, reason);
    });
}

void LocalStore::Defer(const std::string& productId) {
    Later([this, productId] {
        if (_listener) _listener->OnPurchaseDeferred(productId);
    });
}

void LocalStore::Buy(const std::string& productId) {
    if (Answers == Mood::Failing) return Fail(productId, StoreFailure::PurchasingUnavailable);
    if (Payments == StoreMood::Cancelled) return Fail(productId, StoreFailure::UserCancelled);
    if (Payments == StoreMood::Declined) return Fail(productId, StoreFailure::PaymentDeclined);
    if (Payments == StoreMood::Deferred) {
        // No transaction id is given yet; AllowDeferred does that.
        _deferred.push_back(productId);
        Save();
        return Defer(productId);
    }
    // The purchase counts as paid once it is saved, even if no answer arrives.
    const std::string transaction = MakeId("purchase", ++_sold);
    _paid[transaction] = productId;
    try {
        Save();
    } catch (...) {
        // Undoes both changes, so that memory agrees with the file again and the id is free for
        // the next purchase. The caller gets the exception, and nothing is delivered.
        _paid.erase(transaction);
        --_sold;
        throw;
    }
    if (Payments == StoreMood::Pending) Fail(productId, StoreFailure::ExistingPurchasePending);
    Deliver(transaction, Payments == StoreMood::Forged);
}

void LocalStore::AllowDeferred() {
    // Empties the list first and walks through the old one. A product that was deferred twice gets
    // two transactions.
    for (const std::string& product : std::exchange(_deferred, {})) {
        const std::string transaction = MakeId("purchase", ++_sold);
        _paid[transaction] = product;
        Deliver(transaction);
    }
    Save();
}

void LocalStore::Deliver(const std::string& transactionId, bool isForged) {
    Json receipt, payload, whole;
    receipt["orderId"] = transactionId;
    // The transaction must be in _paid already, or [] would add one with an empty product.
    receipt["productId"] = _paid[transactionId];
    receipt["purchaseState"] = 0;
    payload["json"] = receipt.ToText();
    // A forged receipt carries a real signature of another text, so it decodes well and fails only
    // in the comparison. DeliverAll leaves isForged false, so the same purchase has a matching
    // signature when it comes again.
    payload["signature"] = Signer().Sign(isForged ? "something else" : receipt.ToText());
    whole["Store"] = Kind;
    whole["Payload"] = payload.ToText();
    const StorePurchase purchase{_paid[transactionId], transactionId, whole.ToText()};
    Later([this, purchase] {
        if (_listener) _listener->OnPurchased(purchase);
    });
}

void LocalStore::DeliverAll() {
    // Goes through a copy, so that changes to _paid can't disturb the loop.
    for (const auto& [transaction, product] : std::map(_paid)) Deliver(transaction);
    for (const std::string& product : _deferred) Defer(product);
}

void LocalStore::Confirm(const std::string& transactionId) {
    // An unknown or already confirmed id erases nothing and spares the write.
    if (_paid.erase(transactionId)) Save();
}

bool LocalStore::CanRestore() const {
    return Engine::Device::Current().Platform == Engine::DevicePlatform::IPhone;
}
void LocalStore::Restore(const Engine::Callback<bool>& done) {
    const bool isGood = Answers == Mood::Fine;
    if (isGood) DeliverAll();
    Later([done, isGood] { done(isGood); });
}

}  // namespace Services
