// Somebody who takes money for the shop's products, and keeps what was ordered until it is answered.
#pragma once

#include <functional>

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "game/meta/shop/PurchaseResult.h"

namespace Zadodir {

class IApController : public Engine::Referable {
public:
    // Hears of every purchase once, when it has ended, also of those that nobody waits for any more. Unknown: there was
    // no request. Answers whether the player has got what it was for.
    using Completed = std::function<bool(const PurchaseResult&, PlacementType)>;

    virtual bool IsReady() = 0;  // if not, it tries to become so
    virtual void Initialize(const Completed& completed) = 0;
    virtual void DeInit() = 0;
    virtual void TryRestorePurchases() = 0;
    virtual bool CanStartPurchase(const std::string& productId) = 0;
    virtual bool IsPaying() const = 0;                                 // somebody waits for an answer
    virtual bool IsAwaited(const SharedPurchase& purchase) const = 0;  // and that to an order for this
    // Nobody waits any more for what was ordered, but it may still be paid.
    virtual bool IsUnanswered(const SharedPurchase& purchase) const = 0;
    // Whoever asks for the same again meanwhile gets the same answer.
    virtual Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase,
                                                          PlacementType placement,
                                                          const SharedOffer& offer) = 0;
    // As the player reads it; empty while nobody knows.
    virtual std::string GetPrice(const SharedPurchase& purchase) const = 0;
};

}  // namespace Zadodir
