#include "game/kitchen/mechanics/MultipleFlavorsFoodMechanic.h"

#include <ranges>

#include "game/kitchen/places/TapListener.h"

namespace Zadodir {

using Engine::Ref;
using Self = MultipleFlavorsFoodMechanic;

void Self::FlavorVariant::Describe(Engine::Fields<FlavorVariant>& f) {
    f.Value("flavor", &FlavorVariant::Flavor).Required();
    f.Value("tap_listener", &FlavorVariant::TapListener).Required();
    f.Value("places", &FlavorVariant::Places).Required();
}

void Self::Describe(Engine::Fields<Self>& f) {
    f.Base<BatchMechanic>();
    f.List("stations", &Self::FlavorVariants).Required();
    f.Value("ready", &Self::ReadyPlaces).Required();
}

void Self::Connect() {
    BatchMechanic::Connect();
    CookByTap(false);
    for (const FlavorVariant& station : FlavorVariants) {
        station.Places->Setup(MachineName);
        station.TapListener->OnTap.Subscribe(this, [this, places = station.Places] { TakeFrom(*places); });
    }
    ReadyPlaces->Setup(MachineName);
    ServeFrom(*ReadyPlaces);
}

bool Self::HandOut(const Foods& batch) {
    bool isTaken = false;
    for (const FlavorVariant& station : FlavorVariants) {
        if (!station.Places->TryFillEmpty(batch, CookingCapacity())) continue;
        station.Places->TryCombine(station.Flavor, CookingCapacity());
        isTaken = true;
    }
    return isTaken;
}

// Moves a dish from the station to a ready place.
void Self::TakeFrom(const PlaceGroup& station) {
    const std::vector<Ref<FoodPlace>>& places = station.AvailablePlaces();
    auto isTaken = [](const Ref<FoodPlace>& place) { return !place->IsEmpty(); };
    const auto last = std::find_if(places.rbegin(), places.rend(), isTaken);
    AnswerTap(last != places.rend() && (*last)->ContainsOnlyReady() &&
              MoveToEmptyPlace(**last, *ReadyPlaces));
}

}  // namespace Zadodir
