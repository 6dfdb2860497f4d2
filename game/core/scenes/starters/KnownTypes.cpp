// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "game/core/scenes/starters/CommonStarter.h"
#include "game/core/scenes/starters/EntryPointStarter.h"
#include "game/core/scenes/starters/KitchenStarter.h"
#include "game/core/scenes/starters/RoomStarter.h"
#include "game/core/scenes/starters/StartScreen.h"
#include "game/core/scenes/starters/StartStarter.h"

namespace Zadodir {

void RegisterScenesStartersTypes() {
    ADD_TYPES(SplashScreenHolder, EntryPointStarter, StartStarter, StartScreen, ParallaxCanvas, RoomStarter,
              CommonRoomStarter, KitchenStarter, CommonKitchenStarter, EmptyStarter);
}

}  // namespace Zadodir
