// Adapters for the sign-in of other services, which provide the user's id and a token that proves it.
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "game/cloud/CloudTypes.h"
#include "services/signin/SignIn.h"

namespace Zadodir {

Services::SignIn& SignInServices();

// The base class stands for a service that this build doesn't have: it is never ready, and each login fails
// at once.
class BaseAdapter : public Engine::Referable {
public:
    Engine::Callback<bool> OnInit;
    Engine::Callback<LoginResultState> OnLogin;
    Engine::Callback<> OnLogout;

    virtual std::string AuthUserId() const { return {}; }
    virtual std::string AuthToken() const { return {}; }
    virtual bool IsLoggedIn() const { return false; }

    virtual void Init() {}
    virtual void Login() { OnLogin(LoginResultState::Error); }
    virtual void Logout() { OnLogout(); }
    virtual void Forget() {}  // signs the user out without calling `OnLogout`
    // Tries to get the user id and the token if they aren't known yet, and then calls back.
    virtual void TryRefreshCredentials(const Engine::Callback<>& callback) { callback(); }
};

class GoogleAdapter final : public BaseAdapter {};

// For phones. It reports that it is ready, but each login fails.
class FacebookAdapter final : public BaseAdapter {
public:
    void Init() override { OnInit(true); }
};

class WindowsFacebookAdapter final : public BaseAdapter {
public:
    std::string AuthUserId() const override { return _facebookUserId; }
    std::string AuthToken() const override { return _facebookAuthToken; }
    bool IsLoggedIn() const override;
    void Init() override;
    void Login() override;
    void Logout() override;
    void Forget() override { SignInServices().LogOut(Services::SignInKind::Facebook); }
    void TryRefreshCredentials(const Engine::Callback<>& callback) override;

private:
    void OnInitComplete();
    void OnLoginComplete(const Services::SignInAnswer& answer);
    void Keep(const Services::SignInAnswer& answer);

    std::string _facebookUserId, _facebookAuthToken;
    bool _isInitialise = false;
};

// Players can't choose this login yet: `Init` doesn't report that the adapter is ready.
class AppleAdapter final : public BaseAdapter {
public:
    // `CredentialStorage` keeps the token, and the device's storage the user id.
    static constexpr const char *UserIdKey = "AppleUserId", *IdentityTokenIdKey = "AppleIdentityToken";

    std::string AuthUserId() const override;
    std::string AuthToken() const override;
    bool WasLogin() const { return !AuthUserId().empty() && !AuthToken().empty(); }
    bool IsLoggedIn() const override {
        return WasLogin() && _lastCredentialState == Services::SignInState::Authorized;
    }
    void Login() override;
    void Logout() override;

    void TryLoginWithAppleId();
    // Signs the last user in without asking the player. Calls back with the service's error code, or 0 if it
    // reported none; `IsLoggedIn` then tells whether the sign-in worked.
    using QuickLoginCallback = Engine::Callback<int32_t>;
    void TryQuickLogin(const QuickLoginCallback& callback);
    // Finds out whether the cloud accepts the credentials, by trying to add the account to the current
    // profile.
    void VerifyCredentialsUsingBrainCloud(const Engine::Callback<bool>& callback);

private:
    void UpdateCredentials(const Services::SignInAnswer& credential);
    void ClearCredentials();
    void OnCredential(const Services::SignInAnswer& answer, const std::string& operation, const char* request,
                      const QuickLoginCallback& callback);
    void GetCredentialState(const Engine::Callback<Services::SignInState>& complete,
                            const Engine::Callback<int32_t>& error);

    Services::SignInState _lastCredentialState = Services::SignInState::NotFound;
};

}  // namespace Zadodir
