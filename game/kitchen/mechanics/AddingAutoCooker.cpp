#include "game/kitchen/mechanics/AddingAutoCooker.h"

namespace Zadodir {

void AddingAutoCooker::Connect() {
    BatchMechanic::Connect();
    HandOutWhenReady();
    FoodProvider->OnFoodProvided.Subscribe(this, &AddingAutoCooker::CookWhenEmpty);
    CookingPlace->Place()->OnTap.Subscribe(this, &AddingAutoCooker::SayWhyNot);
    CookWhenEmpty();
}

void AddingAutoCooker::CookWhenEmpty() {
    if (FoodProvider->FoodModels().empty()) Cook();
}

// Refuses a tap on the machine. If the machine is empty, its box of ingredients shakes, too.
void AddingAutoCooker::SayWhyNot() {
    if (CookingPlace->Place()->IsEmpty()) FoodProvider->ShakeAnimStart();
    AnswerTap(false);
}

}  // namespace Zadodir
