// The interface of a payment provider, which sells the shop's products for money.
#pragma once

#include <functional>

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "game/meta/shop/PurchaseResult.h"

namespace Zadodir {

class IApController : public Engine::Referable {
public:
    // Called to grant the goods of a paid purchase. Returns false if they can't be granted now.
    using Completed = std::function<bool(const PurchaseResult&, PlacementType)>;

    virtual bool IsReady() = 0;  // may start to initialise the store if it isn't ready
    virtual void Initialize(const Completed& completed) = 0;
    virtual void DeInit() = 0;
    virtual void TryRestorePurchases() = 0;
    virtual bool CanStartPurchase(const std::string& productId) = 0;
    // True while any purchase awaits its answer.
    virtual bool IsPaying() const = 0;
    virtual bool IsAwaited(const SharedPurchase& purchase) const = 0;
    // True if an order for `purchase` may still be paid although the game doesn't wait for it any more.
    virtual bool IsUnanswered(const SharedPurchase& purchase) const = 0;
    // If the purchase is awaited already, returns the promise of the first call. Only `FakeIapController`
    // rejects the second call.
    virtual Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase,
                                                          PlacementType placement,
                                                          const SharedOffer& offer) = 0;
    // The price, formatted for the player; empty until it is known.
    virtual std::string GetPrice(const SharedPurchase& purchase) const = 0;
};

}  // namespace Zadodir
