// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/account/LoginWindows.h"

namespace Zadodir {

void RegisterMetaAccountTypes() {
    ADD_TYPES(LoginWindow, LoginResultWindow, LogoutConfirmWindow);
}

}  // namespace Zadodir
