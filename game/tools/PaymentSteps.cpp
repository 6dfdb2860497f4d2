#include "game/tools/PaymentSteps.h"

#include <cstdlib>

#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/tools/StepWords.h"
#include "services/publisher/LocalPublisher.h"
#include "services/store/LocalStore.h"

namespace Zadodir {

using Services::StandIn;

static Services::LocalStore& Store() {
    return StandInFor<Services::LocalStore>(Services::Provided<Services::Store, Services::LocalStore>());
}
static Services::LocalPublisher& Publisher() {
    return StandInFor<Services::LocalPublisher>(Services::Publisher::Current());
}

// Sets `service.Answers` if `word` is "Silent" or "Failing", otherwise `payments`. The one that `word`
// doesn't set is reset to normal.
template <class E>
static void SetMood(StandIn& service, E& payments, E fine, const std::string& word) {
    service.Answers = word == "Silent"    ? StandIn::Mood::Silent
                      : word == "Failing" ? StandIn::Mood::Failing
                                          : StandIn::Mood::Fine;
    payments = fine;
    if (service.Answers != StandIn::Mood::Fine || word == "Fine") return;
    payments = ReadName<E>(word, "payments can't be ");
}

static void Buy(const Words& words) {
    const auto purchases = PurchaseManager::Instance();
    const SharedPurchase purchase = purchases ? purchases->GetPurchaseInfoByName(words[0]) : nullptr;
    if (!purchase) throw Engine::Error("there is no \"" + words[0] + "\" on sale here");
    purchases->TryPurchaseItem(purchase, PlacementType::Shop, nullptr);
}

static void ShowOffer(const Words& words) {
    const auto purchases = PurchaseManager::Instance();
    const SharedOffer offer =
        GameState::Instance().Get<SpecialOffersController>().GetSpecialOfferOfOfferName(words[0]);
    if (!purchases || !offer) throw Engine::Error("there is no offer \"" + words[0] + "\" here");
    if (!purchases->SpecialOffersManager()->ShowSpecialOfferWindow(offer, true))
        throw Engine::Error("another window is open");
}

std::vector<Engine::ScenarioStep> PaymentSteps() {
    return {
        {"buy", 1, &Buy},
        {"offer", 1, &ShowOffer},
        {"kill", 0, [](const Words&) { std::_Exit(0); }},
        {"store", 1,
         [](const Words& words) { SetMood(Store(), Store().Payments, Services::StoreMood::Fine, words[0]); }},
        {"store_delay", 1, [](const Words& words) { Store().Delay = ReadNumber<float>(words[0]); }},
        {"store_repeats", 1, [](const Words& words) { Store().AnswerCount = ReadNumber(words[0]); }},
        {"allow_purchase", 0, [](const Words&) { Store().AllowDeferred(); }},
        {"adverts", 1, [](const Words& words) { Services::LocalPublisher::SkipsAds = words[0] != "shown"; }},
        {"publisher", 1,
         [](const Words& words) {
             SetMood(Publisher(), Publisher().Payments, Services::PayStatus::PaySuccess, words[0]);
         }},
        {"channel", 1, [](const Words& words) { Publisher().ChannelName = words[0]; }},
        {"gift_code", 2, [](const Words& words) { Publisher().GiftCodes[words[0]] = ReadNumber(words[1]); }},
    };
}

}  // namespace Zadodir
