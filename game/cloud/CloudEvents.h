// What the connection to the cloud announces.
#pragma once

#include "engine/core/DateTime.h"

namespace Zadodir {

// The answer to a login, as far as the game needs it.
struct UserInfo {
    std::string id;
    int64_t server_time = 0;  // milliseconds since 1970
};

struct BrainCloudLoginSuccess {
    Zadodir::UserInfo UserInfo;
};
struct BrainCloudLoginFailure {};

}  // namespace Zadodir
