// The title screen: whoever agrees to the terms may come in.
#pragma once

#include "game/core/scenes/CommonStarter.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;

class StartStarter final : public CommonStarter<StartStarter> {
public:
    Engine::Ref<ButtonWrapper> StartButton, WeChatLoginButton, UserAgreementButton, PolicyButton;
    Engine::Ref<ButtonWrapper> SecletToggle;  // the box to tick
    Engine::Ref<Engine::Object> OnImage;      // its tick
    Engine::Ref<Engine::Image> Tips;          // asks for it
    Engine::Ref<Engine::Text> TipsText;

    void Init() override;

    void IsSeclet(bool on);
    void OnLogin(bool isWeChat);
    void StartGame();
    void OnSelectAnimation();

    static void Describe(Engine::Fields<StartStarter>& f);

private:
    Engine::Task EnterRoom();
    void OnToggle();
    void LoginAsGuest() { OnLogin(false); }
    void LoginByWeChat() { OnLogin(true); }
    void OpenAgreement();
    void OpenPolicy();
    Engine::Task ShowTips();
    void FadeTips(float alpha);
    void RestToggle();

    bool _isOn = false;
    Engine::TaskHandle _entering, _hint;
};

}  // namespace Zadodir
