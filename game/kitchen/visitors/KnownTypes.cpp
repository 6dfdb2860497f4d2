// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "game/kitchen/visitors/VisitorView.h"

namespace Zadodir {

void RegisterKitchenVisitorsTypes() {
    ADD_TYPES(VisitorView, VisitorViewPoolItem, PoolVisitorView);
}

}  // namespace Zadodir
