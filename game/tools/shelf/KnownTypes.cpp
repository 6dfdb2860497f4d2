// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "game/tools/shelf/AskWindow.h"
#include "game/tools/shelf/Shelf.h"
#include "game/tools/shelf/WidgetShelf.h"
#include "game/tools/shelf/WindowShelf.h"

namespace Zadodir {

void RegisterToolsShelfTypes() {
    ADD_TYPES(ShelfEase, ShelfBoard, ShelfTrickButton, ShelfGuest, ShelfEffect, AskWindow, ShelfOpener,
              ShelfWindow, ShelfSwitches, ShelfDoor, WidgetShelf, WindowShelf);
}

}  // namespace Zadodir
