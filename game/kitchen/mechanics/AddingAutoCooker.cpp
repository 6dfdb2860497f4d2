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

// Refuses a tap on the machine. If nothing is cooking, as the box still has food, the box also shakes.
void AddingAutoCooker::SayWhyNot() {
    if (CookingPlace->Place()->IsEmpty()) FoodProvider->ShakeAnimStart();
    AnswerTap(false);
}

}  // namespace Zadodir
