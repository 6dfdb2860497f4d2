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

// While the box still has food, a tap shakes the box to show that this food must be used first.
void AddingAutoCooker::SayWhyNot() {
    if (CookingPlace->Place()->IsEmpty()) FoodProvider->ShakeAnimStart();
    AnswerTap(false);
}

}  // namespace Zadodir
