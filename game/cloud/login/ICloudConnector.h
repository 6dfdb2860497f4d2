// Interface for logging in to the cloud and keeping the session alive.
#pragma once

#include <string>

#include "engine/time/Promise.h"
#include "framework/events/EventBus.h"
#include "game/cloud/CloudEvents.h"

namespace Zadodir {

struct ConnectorSettings {
    std::string Url, SecretKey, AppId, Version;
};

class ICloudConnector : public Engine::Referable {
public:
    Tarvik::EventBus<bool> OnLogin;  // passes whether the login was successful
    Tarvik::EventBus<> OnLogout;

    virtual Zadodir::ConnectorType ConnectorType() const = 0;
    // Can be true without a session.
    virtual bool IsLoggedIn() const = 0;
    virtual bool IsConnected() const = 0;  // there is a session, so requests can be sent
    // Can be null. A successful login sets it.
    virtual const Zadodir::UserInfo* UserInfo() const = 0;
    virtual std::string UserId() const = 0;  // the id of the player's profile
    virtual bool IsReadyToLogin() const = 0;
    virtual Engine::Promise<> LoginPromise() const = 0;

    virtual void Init(const ConnectorSettings& settings) = 0;
    // `switchAuth` asks the cloud to switch from the profile that is open to the account's. Anonymous logins
    // ignore `switchAuth`.
    virtual Engine::Promise<> Login(bool switchAuth) = 0;
    // `resetStoredId` also removes the player's ids from the device.
    virtual void Logout(bool resetStoredId) = 0;
    virtual void Reset() = 0;  // ends a running login, forgets `UserInfo`, and no longer reconnects by itself
    virtual void RequestReconnect() = 0;
    virtual void OnAppFocus(bool inFocus) = 0;
    virtual Engine::Promise<> TryChangePlayerName(const std::string& localPlayerName) = 0;
};

}  // namespace Zadodir
