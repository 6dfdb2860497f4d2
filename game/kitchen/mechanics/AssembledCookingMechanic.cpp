#include "game/kitchen/mechanics/AssembledCookingMechanic.h"

namespace Zadodir {

using Engine::Ref;
using Self = AssembledCookingMechanic;

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<KitchenMechanic>();
    f.Value("base", &Self::BaseFoodName).Required();
    f.Value("needs", &Self::RequiredFoodName).Required();
    f.Value("table", &Self::AssemblyPlaces).Required();
    f.Value("oven", &Self::CookingPlaces).Required();
    f.Value("ready", &Self::ReadyPlaces).Required();
    f.List("addings", &Self::Addings).Required();
}

void Self::Connect() {
    CookingPlaces->Setup(MachineName);
    ReadyPlaces->Setup(MachineName);
    AssemblyPlaces->Setup(MachineName, BaseFoodName, true);

    ServeFrom(*ReadyPlaces);
    LetWaiterServeFrom(*ReadyPlaces);
    AssemblyPlaces->OnPlaceTap.Subscribe(this, [this](Ref<FoodPlace> place) {
        AnswerTap(place->ContainsFood(RequiredFoodName) && MoveToEmptyPlace(*place, *CookingPlaces));
    });
    CookingPlaces->OnPlaceTap.Subscribe(
        this, [this](Ref<FoodPlace> place) { AnswerTap(ServeOrMove(*place, *ReadyPlaces)); });
    CookingPlaces->OnTryToThrowAway.Subscribe(this, [](Ref<FoodPlace> place) {
        if (place->ContainsBurnt()) place->ThrowToTrash();
    });
    ConnectAddings(Addings, *AssemblyPlaces);
}

void Self::AutoServe() {
    ReadyPlaces->TryServe();
    CookingPlaces->TryServe();
}

}  // namespace Zadodir
