// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/SimulatedPlayer.h"
#include "game/tools/ToolTypes.h"
#include "game/tools/TutorialFollower.h"
#include "game/tools/debug/DebugPanelView.h"
#include "game/tools/shelf/AskWindow.h"
#include "game/tools/shelf/Shelf.h"
#include "game/tools/shelf/WidgetShelf.h"
#include "game/tools/shelf/WindowShelf.h"

namespace Zadodir {

void RegisterToolTypes() {
    ADD_TYPES(PlayingCook, SimulatedPlayer, TutorialFollower);
    ADD_TYPES(DebugPanelView, DebugCategoryRow, DebugOptionRow);
    ADD_TYPES(ShelfEase, ShelfBoard, ShelfTrickButton, ShelfGuest, ShelfEffect, AskWindow, ShelfOpener,
              ShelfWindow, ShelfSwitches, ShelfDoor, WidgetShelf, WindowShelf);
}

}  // namespace Zadodir
