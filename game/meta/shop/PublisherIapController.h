// Sells the shop's products through the publisher's payment service.
#pragma once

#include <map>

#include "game/meta/shop/IApController.h"

namespace Services {
struct PublisherOrder;
}

namespace Zadodir {

class PublisherIapController final : public IApController {
public:
    // Seconds until an unanswered purchase counts as deferred.
    static constexpr float LongestPayment = 60;

    ~PublisherIapController() override;

    bool IsReady() override;
    void Initialize(const Completed& completed) override { _completed = completed; }
    void DeInit() override { _completed = {}; }
    void TryRestorePurchases() override {}
    bool CanStartPurchase(const std::string& /*productId*/) override { return IsReady(); }
    bool IsPaying() const override;
    bool IsAwaited(const SharedPurchase& purchase) const override;
    bool IsUnanswered(const SharedPurchase& purchase) const override;
    Engine::Promise<PurchaseResult> StartPurchase(const SharedPurchase& purchase, PlacementType placement,
                                                  const SharedOffer& offer) override;
    std::string GetPrice(const SharedPurchase& purchase) const override;

private:
    struct Order;
    using SharedOrder = std::shared_ptr<Order>;

    void OnAnswer(const SharedOrder& order, const Services::PublisherOrder& answer);
    void Finish(const SharedOrder& order, bool success, PurchaseFailReason reason);

    Completed _completed;
    std::map<std::string, SharedOrder> _orders;  // the unanswered orders by the name of the purchase
};

}  // namespace Zadodir
