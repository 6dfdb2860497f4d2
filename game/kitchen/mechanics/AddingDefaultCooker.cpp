#include "game/kitchen/mechanics/AddingDefaultCooker.h"

namespace Zadodir {

void AddingDefaultCooker::Describe(Engine::Fields<AddingDefaultCooker>& f) {
    f.Base<BatchMechanic>();
    f.Value("provider", &AddingDefaultCooker::FoodProvider).Required();
}

void AddingDefaultCooker::Connect() {
    BatchMechanic::Connect();
    CookByTap(true);
}

bool AddingDefaultCooker::HandOut(const Foods& batch) {
    const int missing = CookingCapacity() - static_cast<int>(FoodProvider->FoodModels().size());
    if (missing > 0) FoodProvider->ReceiveFood(Foods(missing, batch.front()));
    return true;  // if the box is full, the food is lost
}

}  // namespace Zadodir
