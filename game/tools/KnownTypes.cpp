// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "framework/logger/LogUtility.h"
#include "game/tools/ForceUpdateWindow.h"

namespace Zadodir {

void RegisterToolsTypes() {
    ADD_TYPES(ForceUpdateWindow, Tarvik::LogSettings);
}

}  // namespace Zadodir
