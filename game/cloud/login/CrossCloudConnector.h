// Combines an anonymous login and a login with an account. The game doesn't use it yet.
#pragma once

#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

class CrossCloudConnector final {
public:
    CrossCloudConnector(ICloudConnector& anonymous, ICloudConnector& authorized)
        : AnonymousConnector(anonymous), AuthorizedConnector(authorized) {}

    ICloudConnector &AnonymousConnector, &AuthorizedConnector;

    std::string UserId() const { return Get(AuthorizedConnector.IsLoggedIn()).UserId(); }
    bool IsLoggedIn(bool authorized) const {
        return AuthorizedConnector.IsLoggedIn() || (!authorized && AnonymousConnector.IsLoggedIn());
    }
    void Init(const ConnectorSettings& settings) {
        AnonymousConnector.Init(settings);
        AuthorizedConnector.Init(settings);
    }
    Engine::Promise<> Login(bool authorized) { return Get(authorized).Login(true); }
    void Logout(bool authorized) { Get(authorized).Logout(true); }
    // Waits for a login, but doesn't start one.
    Engine::Promise<> EnsureLogin(bool authorized) const {
        if (authorized) return AuthorizedConnector.LoginPromise();
        const Engine::Promise<> first;
        AuthorizedConnector.LoginPromise().PassTo(first);
        AnonymousConnector.LoginPromise().PassTo(first);
        return first;
    }

private:
    ICloudConnector& Get(bool authorized) const {
        return authorized ? AuthorizedConnector : AnonymousConnector;
    }
};

}  // namespace Zadodir
