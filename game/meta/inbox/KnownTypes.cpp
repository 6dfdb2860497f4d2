// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/inbox/InboxUI.h"
#include "game/meta/inbox/InboxWindow.h"

namespace Zadodir {

void RegisterMetaInboxTypes() {
    ADD_TYPES(InboxMessageItem, InboxMessageView, InboxSpriteSetup, InboxUI, InboxWindow);
}

}  // namespace Zadodir
