// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/improvements/DependedImprovement.h"
#include "game/room/improvements/ImprovementWindow.h"

namespace Zadodir {

void RegisterRoomImprovementsTypes() {
    ADD_TYPES(DependedImprovement, ImprovementSpriteSetup, ImprovementVariantButton, ImprovementWindow);
}

}  // namespace Zadodir
