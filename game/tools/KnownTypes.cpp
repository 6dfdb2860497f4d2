// The classes of this folder that files can name.
#include "framework/logger/LogUtility.h"
#include "game/GameTypes.h"
#include "game/tools/ForceUpdateWindow.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/SimulatedPlayer.h"
#include "game/tools/TutorialFollower.h"

namespace Zadodir {

void RegisterToolsTypes() {
    ADD_TYPES(PlayingCook, SimulatedPlayer, TutorialFollower, ForceUpdateWindow, Tarvik::LogSettings);
}

}  // namespace Zadodir
