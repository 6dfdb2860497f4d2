#include "game/kitchen/mechanics/DefaultDrinkMechanic.h"

namespace Zadodir {

using Engine::Ref;

void DefaultDrinkMechanic::Describe(Engine::Fields<DefaultDrinkMechanic>& f) {
    f.Base<BatchMechanic>();
    f.Value("ready", &DefaultDrinkMechanic::ReadyPlaces).Required();
}

void DefaultDrinkMechanic::Connect() {
    BatchMechanic::Connect();
    HandOutWhenReady();
    ReadyPlaces->Setup(MachineName);
    ReadyPlaces->OnPlaceGroupTap.Subscribe(this, [this] { AnswerTap(ReadyPlaces->TryServe()); });
    LetWaiterServeFrom(*ReadyPlaces);
    // A tap on the machine is refused, as it brews by itself.
    CookingPlace->Place()->OnTap.Subscribe(this, [](Ref<FoodPlace>) { AnswerTap(false); });
    // Both events are needed: the waiter may empty a cup while HandOut is still filling cups, and Cook does nothing
    // before the cooking place is free.
    ReadyPlaces->OnPlaceEmptied.Subscribe(this, &DefaultDrinkMechanic::Brew);
    CookingPlace->Place()->OnPlaceFreed.Subscribe(this, &DefaultDrinkMechanic::Brew);
}

void DefaultDrinkMechanic::Brew() {
    if (ReadyPlaces->HasEmptyPlaces()) Cook();
}

}  // namespace Zadodir
