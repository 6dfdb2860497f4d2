#include "game/meta/shop/PublisherIapController.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/time/Task.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/messages/ShopEvents.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Promise;
using Services::PayStatus;
using Tarvik::EventManager;
using Tarvik::Log;

struct PublisherIapController::Order {
    SharedPurchase Purchase;
    PlacementType Placement;
    SharedOffer Offer;
    PayDataInfo Fee;
    Promise<PurchaseResult> Answer;
    bool IsPaid = false;
};

PublisherIapController::~PublisherIapController() = default;

static const PayDataInfo* FeeFor(const SharedPurchase& purchase) {
    const Engine::Ref<PayBridgeManager> payments = PayBridgeManager::Instance();
    return payments && purchase ? payments->GetPayData(purchase->Name) : nullptr;
}

bool PublisherIapController::IsReady() {
    return PayBridgeManager::Instance() && PayBridgeManager::Instance()->HasFees();
}
std::string PublisherIapController::GetPrice(const SharedPurchase& purchase) const {
    return FeeFor(purchase) ? "￥" + PayBridgeManager::Instance()->GetPayPriceString(purchase->Name) : "";
}

bool PublisherIapController::IsPaying() const {
    return std::ranges::any_of(_orders, [](const auto& each) { return each.second->Answer.IsPending(); });
}
bool PublisherIapController::IsAwaited(const SharedPurchase& purchase) const {
    const auto order = _orders.find(purchase->Name);
    return order != _orders.end() && order->second->Answer.IsPending();
}
bool PublisherIapController::IsUnanswered(const SharedPurchase& purchase) const {
    const Engine::Ref<PayBridgeManager> payments = PayBridgeManager::Instance();
    return !IsAwaited(purchase) && payments && payments->IsUnanswered(purchase->Name);
}

Promise<PurchaseResult> PublisherIapController::StartPurchase(const SharedPurchase& purchase,
                                                              PlacementType placement,
                                                              const SharedOffer& offer) {
    if (IsAwaited(purchase)) return _orders[purchase->Name]->Answer;
    const PayDataInfo* fee = FeeFor(purchase);
    if (!fee)
        return Promise<PurchaseResult>::Rejected(
            Engine::Error("The publisher doesn't sell \"" + purchase->Name + "\""));

    const auto order = std::make_shared<Order>(Order{purchase, placement, offer, *fee, {}});
    order->Fee.GiftType = offer ? offer->WaveName : "";
    _orders[purchase->Name] = order;
    EventManager::Fire(Purchase_Started{purchase->Name, purchase->ProductId});
    const auto stopWaiting = [this, order] { Finish(order, false, PurchaseFailReason::PurchaseDeferred); };
    Engine::Tasks::Current().CallAfter(this, LongestPayment, {this, stopWaiting});
    const auto onAnswer = [this, order](const Services::PublisherOrder& answer) { OnAnswer(order, answer); };
    PayBridgeManager::Instance()->OrderPay(order->Fee, VelkManager::Instance()->GetLevelCustom(),
                                           offer ? offer->Name : "", {this, onAnswer});
    return order->Answer;
}

// An order can end twice: as failed when its time is over, and as paid if the payment arrives later.
void PublisherIapController::Finish(const SharedOrder& order, bool success, PurchaseFailReason reason) {
    if (!order->Answer.IsPending() && !success) return;
    order->Answer.Resolve({order->Purchase, success, reason, order->Offer, {}});
    EventManager::Fire(Purchase_Finished{order->Purchase, success, reason, order->Offer});
}

static constexpr const char *Cancelled = "403", *Declined = "404";

// Statistics must not disturb a payment, so their failures are only logged.
static void SendPayment(const std::string& event, const PayDataInfo& fee, const std::string& code = "",
                        const std::string& reason = "") {
    try {
        VelkManager& publisher = *VelkManager::Instance();
        VelkManager::Parameters parameters{{"appid", publisher.GetAppId()},
                                           {"pid", publisher.GetPid()},
                                           {"level_id", publisher.GetLevelCustom()},
                                           {"gift_id", Engine::ToText(fee.GiftId)}};
        if (code == Cancelled) parameters.emplace_back("gift_type", fee.GiftType);
        parameters.emplace_back("gift_price", Engine::ToText(fee.Price));
        parameters.emplace_back("token_type", fee.TokenType);
        if (!code.empty()) parameters.emplace_back("code", code);
        if (!reason.empty()) parameters.emplace_back("reason", reason);
        parameters.emplace_back("offers_wave", fee.GiftType);
        publisher.OnTjCustom(event, parameters);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
}

void PublisherIapController::OnAnswer(const SharedOrder& order, const Services::PublisherOrder& answer) {
    const std::string& name = order->Purchase->Name;
    if (const auto open = _orders.find(name); open != _orders.end() && open->second == order)
        _orders.erase(open);
    if (order->IsPaid || (!order->Answer.IsPending() && answer.Status != PayStatus::PaySuccess)) return;
    switch (answer.Status) {
        case PayStatus::PaySuccess: {
            order->IsPaid = true;
            const PurchaseResult result{order->Purchase, true, {}, order->Offer, answer.TradeId};
            const bool isGranted = _completed && _completed(result, order->Placement);
            SendPayment("pay_skip_succ", order->Fee);
            return Finish(order, isGranted,
                          isGranted ? PurchaseFailReason{} : PurchaseFailReason::PurchaseDeferred);
        }
        case PayStatus::PayCancel:
            SendPayment("pay_skip_fail", order->Fee, Cancelled, "支付取消");
            return Finish(order, false, PurchaseFailReason::UserCancelled);
        case PayStatus::PayFail:
            Finish(order, false, PurchaseFailReason::PaymentDeclined);
            return SendPayment("pay_skip_fail", order->Fee, Declined, "支付失败");
        default:
            return Finish(order, false, PurchaseFailReason::Unknown);
    }
}

}  // namespace Zadodir
