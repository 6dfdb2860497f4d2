// One purchase from the tap to the goods: paid in the store or through the publisher, and granted once, whatever comes in
// between.
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Task.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/events/AnalyticsEvent.h"
#include "game/events/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"
#include "services/publisher/Publisher.h"

namespace Zadodir {

using Engine::Ref;
using Services::PayStatus;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::LogTag;

// ---- Beginning ---------------------------------------------------------------------------------------

bool PurchasesController::IsPaidInStore() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    return Configs::IsEditor() || !publisher || publisher->GetChannel("common");
}

bool PurchasesController::TryStartPurchase(const SharedPurchase& purchase, PlacementType placement,
                                           const SharedOffer& offer) {
    if (!purchase) {
        Log::TraceError(LogTag::IAP, "PurchasesController.TryStartPurchase: failed (no purchase info)");
        return false;
    }
    const bool isOnline = Engine::Device::Current().GetReachability() != Engine::Reachability::None;
    if (purchase->Name.empty() || !isOnline || !_store->IsReady()) return false;
    // Nobody pays for nothing, also not for peace from adverts that they have already, and nobody twice for what can be had
    // once.
    const SharedPurchase info = FindPurchase(purchase->Name);
    const SharedPack pack = GetRewardPackForPurchase(info);
    if (!pack || pack->RewardItems().empty() || info->Disabled || !IsNotSoldOut(*info) ||
        !IsNotBlocked(*info))
        return false;
    if (!IsPaidInStore()) return OrderFromPublisher(info, placement, offer);
    _store->StartPurchase(purchase, placement, offer).Catch([](const std::exception& failure) {
        Log::TraceException(failure, true);
    });
    return true;
}

// ---- Through the publisher ---------------------------------------------------------------------------

static constexpr const char *Cancelled = "403", *Declined = "404";

struct PurchasesController::Order {
    SharedPurchase Purchase;
    PlacementType Placement;
    SharedOffer Offer;
    PayDataInfo Fee;
    bool IsOver = false;  // nobody waits for it any more
    bool IsPaid = false;
};

bool PurchasesController::OrderFromPublisher(const SharedPurchase& purchase, PlacementType placement,
                                             const SharedOffer& offer) {
    const Ref<PayBridgeManager> payments = PayBridgeManager::Instance();
    const PayDataInfo* fee = payments ? payments->GetPayData(purchase->Name) : nullptr;
    if (!fee) return false;
    if (_orders.contains(purchase->Name)) return true;  // the player is paying for it already

    const auto order = std::make_shared<Order>(Order{purchase, placement, offer, *fee});
    order->Fee.GiftType = offer ? offer->WaveName : "";
    _orders[purchase->Name] = order;
    EventManager::Fire(Purchase_Started{purchase->Name, purchase->ProductId});
    const auto stopWaiting = [this, order] { Finish(order, false, PurchaseFailReason::PurchaseDeferred); };
    Engine::Tasks::Current().CallAfter(this, LongestPayment, {this, stopWaiting}, Engine::TimeKind::Real);
    const auto onAnswer = [this, order](const Services::PublisherOrder& answer) { OnPaid(order, answer); };
    payments->OrderPay(order->Fee, VelkManager::Instance()->GetLevelCustom(), offer ? offer->Name : "",
                       {this, onAnswer});
    return true;
}

// Once as a failure, and once more if the money comes after all.
void PurchasesController::Finish(const std::shared_ptr<Order>& order, bool success,
                                 PurchaseFailReason reason) {
    if (order->IsOver && !success) return;
    order->IsOver = true;
    if (const auto open = _orders.find(order->Purchase->Name); open != _orders.end() && open->second == order)
        _orders.erase(open);
    EventManager::Fire(Purchase_Finished{order->Purchase, success, reason, order->Offer});
}

// What goes wrong here is no reason to keep the player waiting.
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

void PurchasesController::OnPaid(const std::shared_ptr<Order>& order,
                                 const Services::PublisherOrder& answer) {
    if (order->IsPaid || (order->IsOver && answer.Status != PayStatus::PaySuccess)) return;
    switch (answer.Status) {
        case PayStatus::PaySuccess: {
            order->IsPaid = true;
            const bool isGranted =
                ProcessPurchase({order->Purchase, true, PurchaseFailReason::PurchasingUnavailable,
                                 order->Offer, answer.TradeId},
                                order->Placement);
            SendPayment("pay_skip_succ", order->Fee);
            return Finish(
                order, isGranted,
                isGranted ? PurchaseFailReason::PurchasingUnavailable : PurchaseFailReason::Unknown);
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

// ---- Granting ----------------------------------------------------------------------------------------

static AnalyticsEvent EventOf(const PurchaseResult& result, PlacementType placement,
                              const std::vector<RewardItemInfo>& rewards) {
    AnalyticsEvent event{"inapp_purchase_received",
                         {{"product_id", result.Product->ProductId},
                          {"spent", result.Product->PriceTier},
                          {"source", Engine::EnumName(placement)},
                          {"reason", std::string("real_purchase")}},
                         rewards};
    if (result.SpecialOfferInfo)
        event.EventProperties.emplace_back("offer_name", result.SpecialOfferInfo->Name);
    return event;
}

bool PurchasesController::ProcessPurchase(const PurchaseResult& result, PlacementType placement) {
    if (!result.Success || !result.Product) return false;
    const auto tell = [&](const std::vector<RewardItemInfo>& rewards) {
        EventManager::Fire(EventOf(result, placement, rewards));
    };
    return Grant(result.Product, result.SpecialOfferInfo, result.TransactionId, tell);
}

void PurchasesController::ProcessPurchase(const std::string& productName, const std::string& offerName,
                                          const Engine::Callback<>& callback, bool isAd,
                                          const std::string& transactionId) {
    const SharedPurchase purchase = PartOf(_config, _config->FindPurchasesInfoWithName(productName));
    if (!purchase) return;
    const SharedOffer offer = Owner().Get<SpecialOffersController>().GetSpecialOfferOfOfferName(offerName);
    Grant(purchase, offer, transactionId, [&](const auto&) { callback(); });
    // Over the shop, to which the player comes back.
    const auto purchases = GameState::TryGetManager<PurchaseManager>();
    if (isAd && purchases) purchases->ShowPurchaseResultWindow();
}

// All of it or nothing, and nothing that was granted before.
bool PurchasesController::Grant(const SharedPurchase& purchase, const SharedOffer& offer,
                                const std::string& transactionId,
                                const std::function<void(const std::vector<RewardItemInfo>&)>& atOnce) {
    if (IsGranted(transactionId)) return true;
    const SharedPack pack = GetRewardPackForPurchase(purchase);
    if (!pack) {  // it stays paid and undelivered, until a better catalogue comes
        Log::TraceErrorFormat(LogTag::IAP, "There is nothing to grant for '{0}'", purchase->Name);
        return false;
    }
    const auto rewards = pack->RewardItems();
    {
        const UnsaveGroup step = Owner().BeginGroupSave();
        PaymentInfo payment{purchase->ProductId, purchase->Name, purchase->PriceTier,
                            Owner().Get<TimeController>().InterpolatedTime()};
        if (!transactionId.empty()) payment.TransactionId = transactionId;
        if (offer) {
            payment.SpecialOffer = offer->Name;
            if (!offer->WaveName.empty()) payment.SpecialOffersWave = offer->WaveName;
            ++State->PurchasesInOfferCount[offer->Name];
        }
        State->PlayerInfo.AddPurchase(std::move(payment));
        Owner().Get<RewardsController>().ReceiveRewards(rewards);
        UpdatePurchases();
        atOnce(pack->Rewards);
    }
    Owner().SaveAndUpload(true);
    OnGranted.Fire();
    return true;
}

}  // namespace Zadodir
