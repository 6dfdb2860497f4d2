// The sign-in services of others: who the player is there, and a token that proves it.
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "game/cloud/CloudTypes.h"
#include "services/signin/SignIn.h"

namespace Zadodir {

Services::SignIn& SignInServices();

// By itself it stands for a service that this build doesn't have: it is never ready, and who tries it all the same hears at
// once that it has failed.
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
    virtual void Forget() {}  // who was signed in, and tells nobody
    // Calls back when user and token may be used.
    virtual void TryRefreshCredentials(const Engine::Callback<>& callback) { callback(); }
};

class GoogleAdapter final : public BaseAdapter {};

// On phones.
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

// Nothing in the game signs in with it yet.
class AppleAdapter final : public BaseAdapter {
public:
    // The token lies with the player's secrets.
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
    // As who was there before, without asking; calls back with an error, or 0.
    using QuickLoginCallback = Engine::Callback<int32_t>;
    void TryQuickLogin(const QuickLoginCallback& callback);
    // Whether the profile that is open may carry this identity.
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
