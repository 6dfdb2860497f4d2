// The windows for logging in and out, and for telling the player that this has happened.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;
struct Login_LoggedIn;
struct State_UploadResult;

class LoginWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> ButtonsSeparator, ButtonsPromoSeparator;
    Engine::Ref<TextWrapper> Description;
    Engine::Ref<ButtonWrapper> FbLoginButton, AppleLoginButton, GoogleLoginButton;
    Engine::Ref<ButtonWrapper> MailLoginButton;  // binds the publisher's account to WeChat
    Engine::Ref<Engine::Object> LoadingAnim;

    // `cancelAction` runs when a login has failed, and after each attempt to bind WeChat.
    void Setup(bool isPromoWindow, const Engine::Callback<>& cancelAction);
    void Init() override { Setup(false, {}); }
    void DeInit() override;

    static void Describe(Engine::Fields<LoginWindow>& f);

private:
    void OnFbLoginClick() { TryLogin("facebook", "OnFbLoginClick"); }
    void OnAppleLoginClick() { TryLogin("apple", "OnAppleLoginClick"); }
    void OnGoogleLoginClick() { TryLogin("google", "OnGoogleLoginClick"); }
    void OnMailLoginClick();
    bool CanLogin() const;
    bool RefuseOffline();
    void TryLogin(const std::string& authType, const char* handler);
    void OnLogin(const Login_LoggedIn& e);
    void OnStateUpload(const State_UploadResult& e);
    void OnBound(bool done);
    void End();
    void Cancel();

    Tarvik::Subscriptions _login;  // goes on while the window is closed
    Engine::Callback<> _cancelAction;
};

class LoginResultWindow final : public BaseWindow {
public:
    Engine::Ref<TextWrapper> TitleText, DescriptionText;

    void Setup(bool isLogout);
    void Init() override { Setup(false); }

    static void Describe(Engine::Fields<LoginResultWindow>& f);
};

class LogoutConfirmWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> LogoutButton;
    Engine::Ref<Engine::Object> LoadingAnim;

    void Setup(const Engine::Callback<>& confirmAction);
    void Init() override { Setup({}); }
    void DeInit() override;

    static void Describe(Engine::Fields<LogoutConfirmWindow>& f);

private:
    void OnLogoutClick();
    void OnLoggedOut();

    Engine::Callback<> _confirmAction;
};

}  // namespace Zadodir
