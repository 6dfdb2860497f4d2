// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/mechanics/AddingAutoCooker.h"
#include "game/kitchen/mechanics/AssembledCookingMechanic.h"
#include "game/kitchen/mechanics/AutoCookingMechanic.h"
#include "game/kitchen/mechanics/DefaultDrinkMechanic.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/mechanics/MultipleDrinksMechanic.h"
#include "game/kitchen/mechanics/MultipleFlavorsFoodMechanic.h"
#include "game/kitchen/mechanics/MultipleFoodsMechanic.h"
#include "game/kitchen/mechanics/SeparatePlacesAutoCooker.h"
#include "game/kitchen/mechanics/ServingArea.h"
#include "game/kitchen/mechanics/UnitedCookingMechanic.h"

namespace Zadodir {

void RegisterKitchenMechanicsTypes() {
    ADD_TYPES(DefaultFryingMechanic, AssembledCookingMechanic, AutoCookingMechanic, MultipleDrinksMechanic,
              MultipleFlavorsFoodMechanic, MultipleFoodsMechanic, UnitedCookingMechanic);
    ADD_TYPES(DefaultDrinkMechanic, SeparatePlacesAutoCooker, AddingDefaultCooker, AddingAutoCooker,
              ServingArea, MachineArea);
}

}  // namespace Zadodir
