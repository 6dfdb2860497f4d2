// The player's login with an account of their own, as the windows of a scene see it.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class AuthManager : public BaseManager {
public:
    AuthManager() { Name = "AuthManager"; }

    virtual bool IsLoggedIn() const { return false; }
};

}  // namespace Zadodir
