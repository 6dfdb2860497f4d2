// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/effects/CleaningRoomEffect.h"
#include "game/room/effects/OptionChangeAnimation.h"
#include "game/room/effects/TreasureGameViewController.h"

namespace Zadodir {

// `ImprovementAnimation` and `ImprovementEffect` have no include of their own here: they come in
// through `CleaningRoomEffect.h`, so removing that include would take their declarations away too.
void RegisterRoomEffectsTypes() {
    ADD_TYPES(CleaningRoomEffect, ImprovementAnimation, ImprovementEffect, OptionChangeAnimation,
              ParticleSpriteEdgeEffect, RoomItemHideAnimation, StateFadeAnimation, StateFadeCircular,
              TreasureGameAnimation, TreasureGameViewController);
}

}  // namespace Zadodir
