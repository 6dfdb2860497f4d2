// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "framework/logger/LogUtility.h"
#include "game/app/EntryPointStarter.h"
#include "game/app/ForceUpdateWindow.h"
#include "game/app/LoadingErrorWindow.h"
#include "game/app/LoadingScreen.h"
#include "game/app/LoadingStarter.h"
#include "game/app/StartScreen.h"
#include "game/app/StartStarter.h"
#include "game/core/scenes/CommonStarter.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/room/RoomStarter.h"

namespace Zadodir {

void RegisterAppTypes() {
    ADD_TYPES(SplashScreenHolder, EntryPointStarter, StartStarter, StartScreen, ParallaxCanvas, RoomStarter,
              CommonRoomStarter, KitchenStarter, CommonKitchenStarter, EmptyStarter);
    ADD_TYPES(LoadingStarter, RoomLoadingStarter, KitchenLoadingStarter, LoadingAdviceSwapper, LoadingAnim,
              LoadingImageRandomizer, PhotoCaption, ClapperboardController, ClapperboardLoading,
              LoadingErrorWindow);
    ADD_TYPES(ForceUpdateWindow, Tarvik::LogSettings);
}

}  // namespace Zadodir
