// The window with the player's name and account, switches such as those for sound and vibration, and a field
// for gift codes.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
class Text;
class TextField;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class PlayerAppearance;
class TextWrapper;
class ToggleSwitch;

class SettingsWindow final : public BaseWindow {
public:
    Engine::Ref<TextWrapper> NameText, ProfileIdText, VersionText;
    Engine::Ref<Zadodir::PlayerAppearance> PlayerAppearance;
    Engine::Ref<ButtonWrapper> NameEditButton, AvatarEditButton, IdCopyButton;
    Engine::Ref<Engine::Object> NewAvatarPip;  // shown if `HasNewItems` is true
    Engine::Ref<ButtonWrapper> PolicyButton, UserAgreementButton, UserFeedbackButton;
    // Only shown to players who have paid the publisher or entered a second restaurant.
    Engine::Ref<ButtonWrapper> SupportButton;
    Engine::Ref<Engine::TextField> OrderInput;  // takes gift codes
    Engine::Ref<ButtonWrapper> OrderButton;
    Engine::Ref<ButtonWrapper> LoginButton;  // only shown until the player logs in with WeChat
    Engine::Ref<ToggleSwitch> MusicToggle, SoundToggle, TripleTapToggle;
    Engine::Ref<ToggleSwitch> NotificationToggle, VibrationToggle;  // only shown on handheld devices
    Engine::Ref<Engine::Text> Tips;                                 // tells that the id was copied
    Engine::Ref<Engine::Image> TipsImage;

    static bool HasNewItems();  // true for new avatars, frames or guests that the player has not looked at

    void Init() override;
    void DeInit() override;

    static void Describe(Engine::Fields<SettingsWindow>& f);

private:
    void SetupSwitches();
    void SetNotifications(bool on);
    void SetVibration(bool on);
    void ShowName();
    void EditAvatar();
    void EditName();
    void CopyId();
    void Login();
    void ShowAccount();
    void HideTips();
    void AskSupport();
    void Redeem();
    void EnterCode();
    void AllowRedeeming(bool isAllowed);
    void OnLanguageChanged();

    Engine::OwnedSequence _tips;
    int _redeemings = 0;  // the gift codes sent so far
};

}  // namespace Zadodir
