// Methods of `PurchasesController` that start purchases and grant their goods.
#include <algorithm>

#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::LogTag;

// ---- Starting a purchase -----------------------------------------------------------------------------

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
    const bool isOnline = Engine::Device::Current().IsOnline();
    if (purchase->Name.empty() || !isOnline || !_store->IsReady()) return false;
    const SharedPurchase info = FindPurchase(purchase->Name);
    const SharedPack pack = GetRewardPackForPurchase(info);
    // A pack can be useless for this player: for example, adverts can only be removed once.
    const bool bringsSomething = pack && !pack->RewardItems().empty();
    if (!bringsSomething || !CanBeSold(*info) || Till().GetPrice(info).empty()) return false;
    // The purchase is refused while another one that blocks it may still be paid. If `BuyCount` limits the
    // purchase, an unanswered order of its own counts, too.
    const auto mayBePaid = [&](const NameContainer& name) {
        const SharedPurchase other = FindPurchase(name.Name);
        return other && (Till().IsAwaited(other) || Till().IsUnanswered(other));
    };
    if ((info->BuyCount > 0 && Till().IsUnanswered(info)) ||
        std::ranges::any_of(info->BlockPurchases, mayBePaid)) {
        EventManager::Fire(
            Purchase_Finished{info, false, PurchaseFailReason::ExistingPurchasePending, offer});
        return true;
    }
    Till().StartPurchase(info, placement, offer).Catch([](const std::exception& failure) {
        Log::TraceException(failure, true);
    });
    return true;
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
    return Grant(result.Product, result.Product->PriceTier, result.SpecialOfferInfo, result.TransactionId,
                 tell);
}

bool PurchasesController::ProcessPurchase(const std::string& productName, const std::string& offerName,
                                          const Engine::Callback<>& callback, bool isAd,
                                          const std::string& transactionId) {
    const SharedPurchase purchase = PartOf(_config, _config->FindPurchasesInfoWithName(productName));
    if (!purchase) return false;
    const SharedOffer offer = Owner().Get<SpecialOffersController>().GetSpecialOfferOfOfferName(offerName);
    if (!Grant(purchase, purchase->PriceTier, offer, transactionId, [&](const auto&) { callback(); }))
        return false;
    const auto purchases = PurchaseManager::Instance();
    if (isAd && purchases) purchases->ShowPurchaseResultWindow();
    return true;
}

void PurchasesController::GiveGift(const std::string& productName, const std::string& transactionId) {
    if (const SharedPurchase purchase = FindPurchase(productName))
        Grant(purchase, 0, nullptr, transactionId, [](const auto&) {});
}

// Returns true if the goods are granted, now or by an earlier call for the same transaction. `atOnce` runs
// before the game is saved.
bool PurchasesController::Grant(const SharedPurchase& purchase, float price, const SharedOffer& offer,
                                const std::string& transactionId,
                                const std::function<void(const std::vector<RewardItemInfo>&)>& atOnce) {
    if (IsGranted(transactionId)) return true;
    if (PlayerStateController::IsResetDue()) return false;  // the payment is delivered again after the reset
    const SharedPack pack = GetRewardPackForPurchase(purchase);
    if (!pack) {  // the purchase stays paid and undelivered until a newer catalogue has the pack
        Log::TraceErrorFormat(LogTag::IAP, "There is nothing to grant for '{0}'", purchase->Name);
        return false;
    }
    const auto rewards = pack->RewardItems();
    {
        const UnsaveGroup step = Owner().BeginGroupSave();
        PaymentInfo payment{purchase->ProductId, purchase->Name, price,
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
