#include "game/kitchen/mechanics/AutoCookingMechanic.h"

namespace Zadodir {

using Engine::Ref;
using Self = AutoCookingMechanic;

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<BatchMechanic>();
    f.Value("ready", &Self::ReadyPlaces).Required();
    f.Value("plate", &Self::PlateFoodName);
    f.Value("provider", &Self::CookingFoodProvider);
    f.Value("upgrade", &Self::BaseCookingFoodUpgrade);
    f.Value("leaves_by_itself", &Self::AutoPlace);
    f.Value("starts_when_full", &Self::StartCookingIfFilled);
    f.List("addings", &Self::Addings);
}

void Self::Connect() {
    BatchMechanic::Connect();
    CookByTap(AutoPlace);
    if (CookingFoodProvider) {
        CookingFoodProvider->Setup(RawFoodName.Name, BaseCookingFoodUpgrade.Name);
        CookingFoodProvider->OnTap.Subscribe(
            this, [this](Ref<FoodProvider> box) { AnswerTap(TakeInto(*box, *CookingPlace->Place())); });
    }
    ReadyPlaces->Setup(MachineName, PlateFoodName, true);
    if (Addings.empty())
        ReadyPlaces->OnPlaceGroupTap.Subscribe(this, [this] { AnswerTap(ReadyPlaces->TryServe()); });
    else
        ServeFrom(*ReadyPlaces);
    LetWaiterServeFrom(*ReadyPlaces);
    ConnectAddings(Addings, *ReadyPlaces);
}

bool Self::CanStart() const {
    const Foods free = PlateFoodName.IsEmpty() ? Foods() : Foods{PlateFoodName};
    const PlaceGroup::Places& places = ReadyPlaces->AvailablePlaces();
    return StartCookingIfFilled ||
           std::any_of(places.begin(), places.end(),
                       [&](const Ref<FoodPlace>& place) { return place->Info() == free; });
}

bool Self::HandOut(const Foods& batch) {
    const int all = ReadyPlaces->Count();
    return PlateFoodName.IsEmpty() ? ReadyPlaces->TryFillEmpty(batch, all)
                                   : ReadyPlaces->TryCombine(batch, all);
}

}  // namespace Zadodir
