#include "game/kitchen/mechanics/DefaultFryingMechanic.h"

namespace Zadodir {

using Engine::Ref;

void DefaultFryingMechanic::Describe(Engine::Fields<DefaultFryingMechanic>& f) {
    f.Base<KitchenMechanic>();
    f.Value("raw", &DefaultFryingMechanic::BaseCookingFoodName).Required();
    f.Value("upgrade", &DefaultFryingMechanic::BaseCookingFoodUpgrade);
    f.Value("provider", &DefaultFryingMechanic::CookingFoodProvider).Required();
    f.Value("pans", &DefaultFryingMechanic::CookingPlaces).Required();
    f.Value("plates", &DefaultFryingMechanic::ReadyPlaces).Required();
    f.Value("plate", &DefaultFryingMechanic::PlateFoodName).Required();
    f.List("addings", &DefaultFryingMechanic::Addings);
}

void DefaultFryingMechanic::Connect() {
    CookingPlaces->Setup(MachineName);
    ReadyPlaces->Setup(MachineName, PlateFoodName, true);
    CookingFoodProvider->Setup(BaseCookingFoodName.Name, BaseCookingFoodUpgrade.Name);

    ServeFrom(*ReadyPlaces);
    LetWaiterServeFrom(*ReadyPlaces);
    CookingPlaces->OnPlaceTap.Subscribe(this, [this](Ref<FoodPlace> pan) {
        const bool isTaken = HoldsOnlyReady(*pan) && ReadyPlaces->TryCombine(pan->FoodModels(), 1);
        if (isTaken) pan->FreePlace(true);
        AnswerTap(isTaken);
    });
    CookingPlaces->OnTryToThrowAway.Subscribe(this, &DefaultFryingMechanic::DefaultFoodTrashHandler);
    CookingFoodProvider->OnTap.Subscribe(this, [this](Ref<FoodProvider> box) {
        const bool isTaken = CookingPlaces->TryFillEmpty(box->GetFood(), 1);
        if (isTaken) box->RemoveProvidedFood();
        AnswerTap(isTaken);
    });
    ConnectAddings(Addings, *ReadyPlaces);
}

}  // namespace Zadodir
