#include "game/kitchen/mechanics/MultipleDrinksMechanic.h"

namespace Zadodir {

using Engine::Ref;
using Self = MultipleDrinksMechanic;

void Self::CookingVariant::Describe(Engine::Fields<CookingVariant>& f) {
    f.Value("raw", &CookingVariant::RawFood).Required();
    f.Value("provider", &CookingVariant::FoodProvider).Required();
    f.Value("upgrade", &CookingVariant::BaseCookingFoodUpgrade);
}

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<KitchenMechanic>();
    f.List("drinks", &Self::CookingVariants).Required();
    f.Value("glasses", &Self::CookingPlaces).Required();
    f.Value("ready", &Self::ReadyPlaces).Required();
}

void Self::Connect() {
    for (const CookingVariant& drink : CookingVariants) {
        drink.FoodProvider->Setup(drink.RawFood.Name, drink.BaseCookingFoodUpgrade.Name);
        drink.FoodProvider->OnTap.Subscribe(this, &Self::Pour);
    }
    CookingPlaces->Setup(MachineName);
    CookingPlaces->OnTryToThrowAway.Subscribe(this, &Self::DefaultFoodTrashHandler);
    CookingPlaces->OnPlaceTap.Subscribe(
        this, [this](Ref<FoodPlace> glass) { AnswerTap(ServeOrMove(*glass, *ReadyPlaces)); });
    ReadyPlaces->Setup(MachineName);
    ServeFrom(*ReadyPlaces);
}

void Self::Pour(Ref<FoodProvider> drink) {
    AnswerTap(std::ranges::any_of(CookingPlaces->FryPlaces, [&](const Ref<BaseCookingPlace>& glass) {
        return !glass->IsCooking() && TakeInto(*drink, *glass->Place());
    }));
}

void Self::AutoServe() {
    for (const Ref<BaseCookingPlace>& glass : CookingPlaces->FryPlaces) glass->Place()->TryServe();
    ReadyPlaces->TryServe();
}

}  // namespace Zadodir
