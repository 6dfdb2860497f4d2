// The interface of a payment provider, which sells the shop's products for money.
#pragma once

#include <functional>

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "game/meta/shop/PurchaseResult.h"

namespace Zadodir {

class IApController : public Engine::Referable {
public:
    // Called when a purchase has been paid, even if its promise isn't awaited any more. The placement is
    // `Unknown` if it isn't known any more, as after a restart. Returns whether the player has got the goods.
    using Completed = std::function<bool(const PurchaseResult&, PlacementType)>;

    virtual bool IsReady() = 0;  // may start to initialise the store if it isn't ready
    virtual void Initialize(const Completed& completed) = 0;
    virtual void DeInit() = 0;
    virtual void TryRestorePurchases() = 0;
    virtual bool CanStartPurchase(const std::string& productId) = 0;
    // True while any purchase awaits its answer.
    virtual bool IsPaying() const = 0;
    virtual bool IsAwaited(const SharedPurchase& purchase) const = 0;
    // True if the game has stopped waiting for the provider's answer: the order may still be paid.
    virtual bool IsUnanswered(const SharedPurchase& purchase) const = 0;
    // If the purchase is awaited already, returns the same promise or a rejected one.
    virtual Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase,
                                                          PlacementType placement,
                                                          const SharedOffer& offer) = 0;
    // The price, formatted for the player; empty until it is known.
    virtual std::string GetPrice(const SharedPurchase& purchase) const = 0;
};

}  // namespace Zadodir
