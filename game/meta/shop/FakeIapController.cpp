#include "game/meta/shop/FakeIapController.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/messages/ShopEvents.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::EventManager;

Promise<PurchaseResult> FakeIapController::StartPurchase(const SharedPurchase& purchase,
                                                         PlacementType placement, const SharedOffer& offer) {
    if (_running)
        return Promise<PurchaseResult>::Rejected(TransactionAlreadyPendingException(purchase->Name));
    _running = Purchase{{purchase, false, PurchaseFailReason::Unknown, offer, {}}, placement, {}};
    const Promise<PurchaseResult> answer = _running->Answer;
    EventManager::Fire(Purchase_Started{purchase->Name, purchase->ProductId});
    const auto finish = [this] { Finish(true, PurchaseFailReason::Unknown); };
    _delay =
        Engine::Tasks::Current().CallAfter(this, PurchaseDelay, {this, finish}, Engine::TimeKind::Scaled);
    return answer;
}

void FakeIapController::Finish(bool success, PurchaseFailReason reason) {
    if (!_running) return;
    _delay.Stop();
    const Purchase finished = *std::exchange(_running, std::nullopt);
    PurchaseResult result = finished.Result;
    result.Success = success;
    result.FailReason = reason;
    result.Success = _completed && _completed(result, finished.Placement);
    finished.Answer.Resolve(result);
    EventManager::Fire(Purchase_Finished{result.Product, result.Success, reason, result.SpecialOfferInfo});
}

void FakeIapController::DeInit() {
    Finish(false, PurchaseFailReason::UserCancelled);
    _completed = {};
}

std::string FakeIapController::GetPrice(const SharedPurchase& purchase) const {
    return purchase ? Engine::ToText(purchase->PriceTier) + "$" : "!!!$";
}

}  // namespace Zadodir
