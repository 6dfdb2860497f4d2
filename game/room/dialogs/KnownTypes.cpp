// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/dialogs/DialogBubble.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/room/dialogs/UpgradeDialogCharacter.h"

namespace Zadodir {

// A new dialog component stays unknown to content until it is added to this list by hand, with the
// header that declares it included above.
void RegisterRoomDialogsTypes() {
    ADD_TYPES(CustomBackground, DialogBubble, DialogBubblesRoot, DialogCharacter, DialogCharacterEmotion,
              DialogCharactersLayout, DialogWindow, GroupDialogCharacter, GroupDialogCharacters,
              GroupDialogCharactersSettings, UpgradeDialogCharacter);
}

}  // namespace Zadodir
