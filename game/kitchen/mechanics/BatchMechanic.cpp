#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

using Engine::Ref;

void BatchMechanic::Describe(Engine::Fields<BatchMechanic>& f) {
    f.Base<KitchenMechanic>();
    f.Value("raw", &BatchMechanic::RawFoodName).Required();
    f.Value("cooker", &BatchMechanic::CookingPlace).Required();
}

void BatchMechanic::Cook() {
    Ref<FoodPlace> place = CookingPlace->Place();
    if (place->IsEmpty()) place->ReceiveFood(RawFoodName, false);
}

void BatchMechanic::HandOutWhenReady() {
    CookingPlace->OnStateChanged.Subscribe(this, &BatchMechanic::OnStateChanged);
}

void BatchMechanic::OnStateChanged(const FoodPlaceState& e) {
    Ref<FoodPlace> place = CookingPlace->Place();
    if (e.State != CookingState::Ready || place->IsEmpty()) return;
    HandOut(place->FoodModels());
    place->FreePlace(true);
}

void BatchMechanic::CookByTap(bool leavesByItself) {
    Ref<FoodPlace> place = CookingPlace->Place();
    place->OnTap.Subscribe(this, &BatchMechanic::Tapped);
    if (leavesByItself)
        HandOutWhenReady();
    else
        place->OnTryToThrowAway.Subscribe(this, &BatchMechanic::DefaultFoodTrashHandler);
}

void BatchMechanic::Tapped() {
    Ref<FoodPlace> place = CookingPlace->Place();
    const bool isFree = place->IsEmpty();
    const bool isTaken = isFree ? CanStart() : place->ContainsOnlyReady() && HandOut(place->FoodModels());
    if (isTaken) isFree ? Cook() : place->FreePlace(true);
    AnswerTap(isTaken);
}

}  // namespace Zadodir
