// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/windows/ExitConfirmationWindow.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/ScreenBlurController.h"
#include "game/ui/windows/UICanvas.h"
#include "game/ui/windows/UIScaler.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowCanvas.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowDebugText.h"
#include "game/ui/windows/WindowOpener.h"
#include "game/ui/windows/WindowShowHideAnimation.h"

namespace Zadodir {

void RegisterUiWindowsTypes() {
    ADD_TYPES(UICanvas, WindowController, WindowShowHideAnimation, WindowBackground, WindowDebugText,
              NoticeWindow, ErrorWindow, ExitConfirmationWindow, WindowCanvas, ScreenBlurController, UIScaler,
              SafeRectangle, WindowOpener);
}

}  // namespace Zadodir
