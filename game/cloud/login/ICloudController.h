// One way to use the cloud: anonymously, with an account of another service, or not at all.
#pragma once

#include "engine/core/Callback.h"
#include "framework/utils/JsonSerializer.h"
#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

class ICloudController : public Engine::Referable {
public:
    // The text is the type of account, such as "google". It can be empty, as for an anonymous login.
    using LoginCallback = Engine::Callback<LoginResultState, const std::string&>;
    using LogoutCallback = Engine::Callback<const std::string&>;

    Tarvik::EventBus<std::string> OnIsReadyToLogin;

    virtual Engine::Ref<ICloudConnector> Connector() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual bool IsLoginInProgress() const = 0;
    virtual std::string UserId() const = 0;
    virtual bool IsReadyToLogin(const std::string& authType) const = 0;

    virtual void Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
                      const Tarvik::IJsonSerializer& serializer, const ConnectorSettings& settings) = 0;
    virtual void Reset() = 0;
    // `attachIdentity` first tries to add the account to the current profile, if there is a session.
    virtual void PerformLogin(const std::string& authType, bool switchAuth, bool attachIdentity) = 0;
    // Resolves when there is a session. This can take until the player signs in.
    virtual Engine::Promise<> EnsureLogin() = 0;
    virtual void Logout(bool resetStoredId) = 0;
};

}  // namespace Zadodir
