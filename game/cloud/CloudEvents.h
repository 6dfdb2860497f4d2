// The events of successful and failed logins to the cloud, and the player's data that a login returns.
#pragma once

#include <exception>

#include "engine/core/Text.h"
#include "engine/data/Type.h"
#include "game/cloud/CloudTypes.h"

namespace Zadodir {

class BrainCloudConnector;

struct UserInfo {
    std::string id;
    std::string sessionId;  // a secret
    std::string profileId;
    int64_t server_time = 0;  // milliseconds since 1970
    std::string countryCode;
    std::string playerName;

    // Leaves the session's id out, so that the text can be logged.
    std::string ToString() const {
        return Engine::Format(
            "id: '{0}', profileId: '{1}', server_time: {2}, countryCode: '{3}', playerName: '{4}'", id,
            profileId, server_time, countryCode, playerName);
    }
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
// `Connector` may repeat the login later.
struct BrainCloudLoginFailure {
    Engine::Ref<BrainCloudConnector> Connector;
    std::exception_ptr Exception;
};

}  // namespace Zadodir
