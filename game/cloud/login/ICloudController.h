// One way of being logged in, as CloudController sees it: anonymously, with an account elsewhere, or not at all.
#pragma once

#include "engine/core/Callback.h"
#include "framework/utils/JsonSerializer.h"
#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

class ICloudController : public Engine::Referable {
public:
    // Accounts go by their names: "facebook", "apple", "google". The anonymous way has an empty one.
    using LoginCallback = Engine::Callback<LoginResultState, const std::string&>;
    using LogoutCallback = Engine::Callback<const std::string&>;

    Tarvik::EventBus<std::string> OnIsReadyToLogin;

    virtual Engine::Ref<ICloudConnector> Connector() const = 0;  // in use, or none
    virtual bool IsLoggedIn() const = 0;
    virtual bool IsLoginInProgress() const = 0;
    virtual std::string UserId() const = 0;
    virtual bool IsReadyToLogin(const std::string& authType) const = 0;

    virtual void Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
                      const Tarvik::IJsonSerializer& serializer, const ConnectorSettings& settings) = 0;
    virtual void Reset() = 0;
    // With `attachIdentity` the account joins the open profile instead of bringing its own.
    virtual void PerformLogin(const std::string& authType, bool switchAuth, bool attachIdentity) = 0;
    // Resolves when there is a session, and fails when there will be none for now.
    virtual Engine::Promise<> EnsureLogin() = 0;
    virtual void Logout(bool resetStoredId) = 0;
};

}  // namespace Zadodir
