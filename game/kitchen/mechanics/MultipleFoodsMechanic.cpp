#include "game/kitchen/mechanics/MultipleFoodsMechanic.h"

namespace Zadodir {

using Engine::Ref;
using Self = MultipleFoodsMechanic;

void Self::CookingVariant::Describe(Engine::Fields<CookingVariant>& f) {
    f.Value("raw", &CookingVariant::RawFood).Required();
    f.Value("cooker", &CookingVariant::CookingPlace).Required();
    f.Value("portions", &CookingVariant::Portions);
}

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<KitchenMechanic>();
    f.List("foods", &Self::CookingVariants).Required();
    f.Value("ready", &Self::ReadyPlaces).Required();
    f.Value("starts_when_full", &Self::StartCookingIfFilled);
}

void Self::Connect() {
    for (const CookingVariant& food : CookingVariants) {
        food.CookingPlace->Setup(MachineName);
        food.CookingPlace->OnStateChanged.Subscribe(this, [this, food](const FoodPlaceState& e) {
            if (e.State == CookingState::Ready) HandOut(food, true);
        });
        food.CookingPlace->Place()->OnTap.Subscribe(this, [this, food](Ref<FoodPlace>) { Tapped(food); });
    }
    ReadyPlaces->Setup(MachineName);
    ServeFrom(*ReadyPlaces);
}

void Self::Tapped(const CookingVariant& food) {
    if (std::any_of(CookingVariants.begin(), CookingVariants.end(),
                    [](const CookingVariant& each) { return each.CookingPlace->IsCooking(); }))
        return AnswerTap(false);
    Ref<FoodPlace> place = food.CookingPlace->Place();
    if (!place->IsEmpty()) return AnswerTap(HandOut(food, false));
    const bool isTaken = StartCookingIfFilled || ReadyPlaces->HasEmptyPlaces();
    if (isTaken) place->ReceiveFood(food.RawFood, false);
    AnswerTap(isTaken);
}

bool Self::HandOut(const CookingVariant& food, bool evenInVain) {
    Ref<FoodPlace> place = food.CookingPlace->Place();
    const bool isTaken =
        place->ContainsOnlyReady() && ReadyPlaces->TryFillEmpty(place->FoodModels(), food.Portions);
    if (isTaken || evenInVain) place->FreePlace(true);
    return isTaken;
}

}  // namespace Zadodir
