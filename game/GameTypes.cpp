#include "game/GameTypes.h"

#include "game/tools/shelf/AskWindow.h"
#include "game/tools/shelf/Shelf.h"

namespace Zadodir {

// One line for each component and data class: Types::Add<StartLevelWindow>("StartLevelWindow");
void RegisterGameTypes() {
    using Engine::Types;
    Types::Add<ShelfEase>("ShelfEase");
    Types::Add<ShelfBoard>("ShelfBoard");
    Types::Add<ShelfTrickButton>("ShelfTrickButton");
    Types::Add<ShelfGuest>("ShelfGuest");
    Types::Add<ShelfEffect>("ShelfEffect");
    Types::Add<AskWindow>("AskWindow");
    Types::Add<ShelfOpener>("ShelfOpener");
    Types::Add<ShelfWindow>("ShelfWindow");
    Types::Add<ShelfSwitches>("ShelfSwitches");
}

}  // namespace Zadodir
