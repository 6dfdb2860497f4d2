// The interface of a connection to the cloud with one type of identity, which logs in and keeps the session
// alive.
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
    // True if the device has stored the ids of an earlier login, even without a session.
    virtual bool IsLoggedIn() const = 0;
    virtual bool IsConnected() const = 0;  // there is a session, so requests can be sent
    // The answer to the last login; null if there is none.
    virtual const Zadodir::UserInfo* UserInfo() const = 0;
    virtual std::string UserId() const = 0;  // the id of the player's profile
    virtual bool IsReadyToLogin() const = 0;
    virtual Engine::Promise<> LoginPromise() const = 0;

    virtual void Init(const ConnectorSettings& settings) = 0;
    // `switchAuth` tells the cloud that the player may leave the current profile for that of the identity.
    virtual Engine::Promise<> Login(bool switchAuth) = 0;
    // `resetStoredId` also removes the player's ids from the device.
    virtual void Logout(bool resetStoredId) = 0;
    virtual void Reset() = 0;  // ends a running login, and no longer reconnects by itself
    virtual void RequestReconnect() = 0;
    virtual void OnAppFocus(bool inFocus) = 0;
    virtual Engine::Promise<> TryChangePlayerName(const std::string& localPlayerName) = 0;
};

}  // namespace Zadodir
