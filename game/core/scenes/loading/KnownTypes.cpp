// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "game/core/scenes/loading/LoadingErrorWindow.h"
#include "game/core/scenes/loading/LoadingScreen.h"
#include "game/core/scenes/loading/LoadingStarter.h"
#include "game/core/scenes/loading/SceneOpener.h"

namespace Zadodir {

void RegisterScenesLoadingTypes() {
    ADD_TYPES(LoadingStarter, RoomLoadingStarter, KitchenLoadingStarter, LoadingAdviceSwapper, LoadingAnim,
              LoadingImageRandomizer, ClapperboardController, ClapperboardLoading, LoadingErrorWindow,
              SceneOpener);
}

}  // namespace Zadodir
