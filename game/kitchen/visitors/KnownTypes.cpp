// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/visitors/VisitorsAssetsHolder.h"
#include "game/kitchen/visitors/VisitorsHolder.h"

namespace Zadodir {

void RegisterKitchenVisitorsTypes() {
    ADD_TYPES(PoolVisitorView, VisitorController, VisitorOrderController, VisitorView, VisitorViewPoolItem,
              VisitorsAssetsHolder, VisitorsHolder);
}

}  // namespace Zadodir
