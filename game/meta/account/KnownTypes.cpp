// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/account/LoginWindows.h"
#include "game/meta/account/UserProfilePictureView.h"

namespace Zadodir {

void RegisterMetaAccountTypes() {
    ADD_TYPES(LoginWindow, LoginResultWindow, LogoutConfirmWindow, UserProfilePictureView);
}

}  // namespace Zadodir
