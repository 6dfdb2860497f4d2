#include "game/kitchen/mechanics/SeparatePlacesAutoCooker.h"

#include "framework/events/EventManager.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Ref;
using Self = SeparatePlacesAutoCooker;

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<KitchenMechanic>();
    f.Value("raw", &Self::RawFoodName).Required();
    f.Value("places", &Self::CookingPlaces).Required();
    f.Value("throw_without_addings", &Self::ThrowFoodWithoutAddings);
    f.Value("fill_always", &Self::IsFillAlways);
    f.Value("needs_plate", &Self::IsPlateRequired);
    f.Value("plate", &Self::PlateFoodName);
    f.List("addings", &Self::Addings);
}

void Self::Connect() {
    CookingPlaces->Setup(MachineName);
    CookingPlaces->OnFoodPlaced.Subscribe(this, &Self::OnFoodPlaced);
    // A second chance may empty a place, which must be filled again.
    Tarvik::EventManager::Subscribe<Booster_SecondChance>(this, &Self::Refill);
    if (Addings.empty()) {
        CookingPlaces->OnPlaceGroupTap.Subscribe(this, [this] { AnswerTap(ServeFirst()); });
    } else {
        CookingPlaces->OnPlaceTap.Subscribe(this, &Self::Serve);
        CookingPlaces->OnTryToThrowAway.Subscribe(this, &Self::ThrowAway);
        ConnectAddings(Addings, *CookingPlaces);
    }
    if (!IsFillAlways) return;
    for (const Ref<BaseCookingPlace>& cooker : CookingPlaces->FryPlaces)
        cooker->Place()->OnPlaceFreed.Subscribe(this, &Self::Refill);
}

void Self::Refill() {
    CookingPlaces->TryFillEmpty(RawFoodName, CookingCapacity());
}

bool Self::ServeFirst() {
    const bool isTaken = CookingPlaces->TryServe();
    if (isTaken) Refill();
    return isTaken;
}

void Self::Serve(Ref<FoodPlace> place) {
    const bool isTaken = place->TryServe();
    if (isTaken) Refill();
    AnswerTap(isTaken);
}

void Self::ThrowAway(Ref<FoodPlace> place) {
    const size_t plain = IsPlateRequired ? 2 : 1;
    const size_t held = place->Foods().size();
    if (held < plain) return;
    if (held == plain && !ThrowFoodWithoutAddings && !place->ContainsBurnt()) return;
    place->ThrowToTrash();
    Refill();
}

void Self::OnFoodPlaced(Ref<FoodPlace> place) {
    if (IsPlateRequired) place->TryCombine(PlateFoodName);
    if (!IsWaiterBoostActive()) return;
    place->TryServe();
    Refill();
}

}  // namespace Zadodir
