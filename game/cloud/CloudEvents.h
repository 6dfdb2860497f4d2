// What the connection to the cloud announces.
#pragma once

#include "engine/data/Type.h"
#include "game/cloud/CloudTypes.h"

namespace Zadodir {

// The answer to a login.
struct UserInfo {
    std::string id;
    std::string sessionId;  // a secret
    std::string profileId;
    int64_t server_time = 0;  // milliseconds since 1970
    std::string countryCode;
    std::string playerName;

    static void Describe(Engine::Fields<UserInfo>& f) {
        f.Value("id", &UserInfo::id);
        f.Value("sessionId", &UserInfo::sessionId);
        f.Value("profileId", &UserInfo::profileId);
        f.Value("server_time", &UserInfo::server_time);
        f.Value("countryCode", &UserInfo::countryCode);
        f.Value("playerName", &UserInfo::playerName);
    }
};

struct BrainCloudLoginSuccess {
    Zadodir::UserInfo UserInfo;
    Zadodir::ConnectorType ConnectorType = Zadodir::ConnectorType::None;
};
struct BrainCloudLoginFailure {};

}  // namespace Zadodir
