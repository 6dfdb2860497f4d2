// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/energy/EnergyUI.h"
#include "game/meta/energy/EnergyWindow.h"

namespace Zadodir {

void RegisterMetaEnergyTypes() {
    ADD_TYPES(EnergyPackageView, EnergyUI, EnergyWindow);
}

}  // namespace Zadodir
