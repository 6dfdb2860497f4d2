// The title screen, on which the player must accept the terms to enter.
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
    Engine::Ref<ButtonWrapper> SecletToggle;  // the tick box
    Engine::Ref<Engine::Object> OnImage;      // the tick
    Engine::Ref<Engine::Image> Tips;          // asks the player to tick the box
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
