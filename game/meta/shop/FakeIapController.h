// A store for developers, in which everything is free.
#pragma once

#include "engine/time/Task.h"
#include "framework/utils/WrapperException.h"
#include "game/meta/shop/IApController.h"

namespace Zadodir {

class TransactionAlreadyPendingException : public Tarvik::WrapperException {
public:
    explicit TransactionAlreadyPendingException(const std::string& name)
        : WrapperException("Product '" + name + "' can't be purchased now. Transaction is already pending") {}
};

class FakeIapController final : public IApController {
public:
    static constexpr float PurchaseDelay = 1;

    bool IsReady() override { return static_cast<bool>(_completed); }
    void Initialize(const Completed& completed) override { _completed = completed; }
    void DeInit() override;  // cancels the running purchase
    void TryRestorePurchases() override {}
    bool CanStartPurchase(const std::string& /*productId*/) override { return IsReady() && !_running; }
    bool IsPaying() const override { return _running.has_value(); }
    bool IsAwaited(const SharedPurchase& purchase) const override {
        return _running && _running->Result.Product == purchase;
    }
    bool IsUnanswered(const SharedPurchase& /*purchase*/) const override { return false; }
    // Fails while another purchase is running.
    Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase, PlacementType placement,
                                                  const SharedOffer& offer) override;
    std::string GetPrice(const SharedPurchase& purchase) const override;

private:
    struct Purchase {
        PurchaseResult Result;
        PlacementType Placement;
        Engine::Promise<PurchaseResult> Answer;
    };
    void Finish(bool success, PurchaseFailReason reason);

    Completed _completed;
    std::optional<Purchase> _running;
    Engine::TaskHandle _delay;
};

}  // namespace Zadodir
