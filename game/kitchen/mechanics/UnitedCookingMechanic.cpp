#include "game/kitchen/mechanics/UnitedCookingMechanic.h"

namespace Zadodir {

void UnitedCookingMechanic::Describe(Engine::Fields<UnitedCookingMechanic>& f) {
    f.Base<BatchMechanic>();
    f.Value("ready", &UnitedCookingMechanic::ReadyPlaces).Required();
    f.Value("leaves_by_itself", &UnitedCookingMechanic::AutoPlace);
}

void UnitedCookingMechanic::Connect() {
    BatchMechanic::Connect();
    CookByTap(AutoPlace);
    ReadyPlaces->Setup(MachineName);
}

void UnitedCookingMechanic::Tapped() {
    if (!ReadyPlaces->TryServe()) BatchMechanic::Tapped();
}

}  // namespace Zadodir
