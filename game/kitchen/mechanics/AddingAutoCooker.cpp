#include "game/kitchen/mechanics/AddingAutoCooker.h"

namespace Zadodir {

void AddingAutoCooker::Connect() {
    BatchMechanic::Connect();
    HandOutWhenReady();
    FoodProvider->OnFoodProvided.Subscribe(this, &AddingAutoCooker::CookWhenEmpty);
    CookWhenEmpty();
}

void AddingAutoCooker::CookWhenEmpty() {
    if (FoodProvider->FoodModels().empty()) Cook();
}

}  // namespace Zadodir
