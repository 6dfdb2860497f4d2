// Who the player is for the cloud, by one kind of identity: logs in with it, and keeps the session alive.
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
    Tarvik::EventBus<bool> OnLogin;  // whether it worked
    Tarvik::EventBus<> OnLogout;

    virtual Zadodir::ConnectorType ConnectorType() const = 0;
    virtual bool IsLoggedIn() const = 0;   // the device keeps an identity for it, perhaps without a session
    virtual bool IsConnected() const = 0;  // there is a session: requests can be sent
    virtual const Zadodir::UserInfo* UserInfo() const = 0;  // the answer to the last login, or none
    virtual std::string UserId() const = 0;                 // the player's profile; empty for nobody
    virtual bool IsReadyToLogin() const = 0;
    virtual Engine::Promise<> LoginPromise() const = 0;

    virtual void Init(const ConnectorSettings& settings) = 0;
    // Joins the login that runs, if there is one. `switchAuth` leaves the open profile for the identity's own.
    virtual Engine::Promise<> Login(bool switchAuth) = 0;
    virtual void Logout(bool resetStoredId) = 0;  // with it, the device forgets who the player was
    virtual void Reset() = 0;                     // stops whatever it does; for good
    virtual void RequestReconnect() = 0;
    virtual void OnAppFocus(bool inFocus) = 0;
    virtual Engine::Promise<> TryChangePlayerName(const std::string& localPlayerName) = 0;
};

}  // namespace Zadodir
