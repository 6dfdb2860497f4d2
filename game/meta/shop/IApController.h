// The interface of a payment provider, which sells the shop's products and keeps the orders until they are
// answered.
#pragma once

#include <functional>

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "game/meta/shop/PurchaseResult.h"

namespace Zadodir {

class IApController : public Engine::Referable {
public:
    // Called once for each purchase that has ended, even if its promise isn't awaited any more. The placement
    // is `Unknown` if the purchase wasn't requested. Returns whether the player has got the goods.
    using Completed = std::function<bool(const PurchaseResult&, PlacementType)>;

    virtual bool IsReady() = 0;  // tries to initialise the store if it isn't ready
    virtual void Initialize(const Completed& completed) = 0;
    virtual void DeInit() = 0;
    virtual void TryRestorePurchases() = 0;
    virtual bool CanStartPurchase(const std::string& productId) = 0;
    // True while any purchase awaits its answer.
    virtual bool IsPaying() const = 0;
    // True while this purchase awaits its answer.
    virtual bool IsAwaited(const SharedPurchase& purchase) const = 0;
    // True if the promise has ended without an answer of the provider: the order may still be paid.
    virtual bool IsUnanswered(const SharedPurchase& purchase) const = 0;
    // A second request for the same purchase returns the same promise.
    virtual Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase,
                                                          PlacementType placement,
                                                          const SharedOffer& offer) = 0;
    // The price, formatted for the player; empty until it is known.
    virtual std::string GetPrice(const SharedPurchase& purchase) const = 0;
};

}  // namespace Zadodir
