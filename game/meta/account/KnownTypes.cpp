// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/account/LoginWindows.h"
#include "game/meta/account/ProfileDelete.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/account/UserProfilePictureView.h"

namespace Zadodir {

void RegisterMetaAccountTypes() {
    ADD_TYPES(LoginWindow, LoginResultWindow, LogoutConfirmWindow, UserProfilePictureView,
              ProfileDeleteWindow, RateWindow);
}

}  // namespace Zadodir
