#include "game/meta/settings/SettingsWindow.h"

#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "framework/app/DeviceTools.h"
#include "framework/app/VersionInfo.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/device/VibrationController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/AppEvents.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/controls/ToggleSwitch.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Ref;

void SettingsWindow::Describe(Engine::Fields<SettingsWindow>& f) {
    PARTS(f, NameText, ProfileIdText, VersionText, PlayerAppearance, NameEditButton, AvatarEditButton,
          NewAvatarPip, IdCopyButton, PolicyButton, UserAgreementButton, UserFeedbackButton, SupportButton,
          OrderInput, OrderButton, LoginButton, MusicToggle, SoundToggle, TripleTapToggle, NotificationToggle,
          VibrationToggle, Tips, TipsImage);
}

bool SettingsWindow::HasNewItems() {
    return (CustomizationManager::Instance() && CustomizationManager::Instance()->HasNewItems()) ||
           GameState::Instance().Get<VisitorsController>().HasNewVisitors();
}

// ---- Filling the window ------------------------------------------------------------------------------

void SettingsWindow::Init() {
    if (const Ref<VelkManager> publisher = VelkManager::Instance()) {
        VersionText->SetupText(publisher->GetVersion());
        UserAgreementButton->RemoveAllAndAddListener({&*publisher, &VelkManager::OpenUserAgreementByWeb});
        PolicyButton->RemoveAllAndAddListener({&*publisher, &VelkManager::OpenPrivacy});
        UserFeedbackButton->RemoveAllAndAddListener({&*publisher, &VelkManager::ShowUserFeedback});
    }
    HideTips();
    SupportButton->RemoveAllAndAddListener({this, &SettingsWindow::AskSupport});
    OrderButton->RemoveAllAndAddListener({this, &SettingsWindow::Redeem});
    OrderInput->Entered.RemoveAll();
    OrderInput->Entered.Add({this, &SettingsWindow::EnterCode});
    AllowRedeeming(true);
    LoginButton->RemoveAllAndAddListener({this, &SettingsWindow::Login});
    AvatarEditButton->RemoveAllAndAddListener({this, &SettingsWindow::EditAvatar});
    NameEditButton->RemoveAllAndAddListener({this, &SettingsWindow::EditName});
    IdCopyButton->RemoveAllAndAddListener({this, &SettingsWindow::CopyId});
    SetupSwitches();
    PlayerAppearance->SetupForPlayer();
    NewAvatarPip->SetActive(HasNewItems());
    ShowName();
    if (CustomizationManager::Instance())
        _subscriptions.When(CustomizationManager::Instance()->OnPlayerNameChanged(), this,
                            &SettingsWindow::ShowName);
    _subscriptions.When<Settings_LanguageChanged>(this, &SettingsWindow::OnLanguageChanged);
    ShowAccount();
}

void SettingsWindow::DeInit() {
    for (const Ref<ButtonWrapper>& button :
         {AvatarEditButton, NameEditButton, IdCopyButton, UserAgreementButton, PolicyButton, LoginButton,
          UserFeedbackButton, SupportButton, OrderButton})
        if (button) button->RemoveAllListeners();
}

void SettingsWindow::ShowName() {
    NameText->SetupText(CustomizationManager::Instance() ? CustomizationManager::Instance()->PlayerName()
                                                         : "");
}

void SettingsWindow::OnLanguageChanged() {
    ShowName();
    VersionText->SetupText(LocaleController::TranslateFormat("Windows.SettingsWindow.VersionId",
                                                             Tarvik::VersionInfo::ClientVerString()));
}

// ---- Switches ----------------------------------------------------------------------------------------

void SettingsWindow::SetupSwitches() {
    const GameState& state = GameState::Instance();
    SoundController& sound = state.Get<SoundController>();
    TripleTapController& tripleTap = state.Get<TripleTapController>();
    SoundToggle->Setup(sound.SoundsEnabled(), {&sound, &SoundController::SetSoundsEnabled});
    MusicToggle->Setup(sound.MusicEnabled(), {&sound, &SoundController::SetMusicEnabled});
    TripleTapToggle->Setup(tripleTap.Enabled(), {&tripleTap, &TripleTapController::SetEnabled});

    const bool isMobile = Tarvik::PlatformDetector::IsMobileRuntimePlatform();
    Zadodir::SetActive(NotificationToggle, isMobile);
    Zadodir::SetActive(VibrationToggle, isMobile);
    if (!isMobile) return;
    NotificationToggle->Setup(state.Get<NotificationsController>().IsNotificationsLocallyEnabled(),
                              {this, &SettingsWindow::SetNotifications});
    // `VibrationToggle` shows the value saved for the publisher, which the vibration switch on the title
    // screen doesn't change.
    const Ref<VelkManager> publisher = VelkManager::Instance();
    VibrationToggle->Setup(!publisher || publisher->LoadOrSaveData("Vibrate").empty(),
                           {this, &SettingsWindow::SetVibration});
}

void SettingsWindow::SetNotifications(bool on) {
    NotificationsController& notifications = GameState::Instance().Get<NotificationsController>();
    if (on && !notifications.IsNotificationsPermitted()) notifications.RedirectToNotificationSettings();
    notifications.SetNotificationsState(on);
}

void SettingsWindow::SetVibration(bool on) {
    GameState::Instance().Get<VibrationController>().SetEnabled(on);
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->LoadOrSaveData("Vibrate", on ? "" : "1");
}

// ---- The player --------------------------------------------------------------------------------------

void SettingsWindow::EditAvatar() {
    Controller()->Hide();
    CommonWindowsHelper::TryShowVanityItemsWindow([] { CommonWindowsHelper::TryShowSettingsWindow(); });
}

void SettingsWindow::EditName() {
    Controller()->Hide();
    CommonWindowsHelper::TryShowNameWindow(true, [] { CommonWindowsHelper::TryShowSettingsWindow(); });
}

void SettingsWindow::ShowAccount() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (publisher) ProfileIdText->SetupText(publisher->LoginId());
    const bool isPartner = publisher && publisher->GetChannel("partner");
    const bool hasSupport = publisher && !publisher->LoadOrSaveData("WeiChatSuport").empty();
    Zadodir::SetActive(SupportButton, hasSupport);
    Zadodir::SetActive(LoginButton, publisher && !isPartner && !publisher->IsBoundToWeChat());
    Zadodir::SetActive(IdCopyButton, !isPartner);
    if (isPartner) Zadodir::SetActive(NotificationToggle, false);
    // Whole rows are hidden here, so that they leave no gap.
    SupportButton->Owner().Parent()->SetActive(hasSupport && !isPartner);
    OrderInput->Owner().Parent()->SetActive(!isPartner);
    IdCopyButton->Owner().Parent()->SetActive(publisher && !publisher->LoginId().empty());
}

void SettingsWindow::Login() {
    // This callback can run before `VelkManager` has saved the login that `ShowAccount` reads.
    const auto afterwards = [this] {
        Engine::Tasks::Current().CallAfter(this, 0.01f, {this, &SettingsWindow::ShowAccount});
    };
    CommonWindowsHelper::TryShowLoginWindow(false, {this, afterwards});
}

void SettingsWindow::CopyId() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    Engine::Device::Current().CopyText(publisher ? publisher->LoginId() : "");
    HideTips();
    static constexpr float Seconds = 0.5f;
    _tips = TweenHelper::CreateSequence(this)
                .Append(FadeTo(Tips, 1, Seconds).Loops(4, Engine::Loop::BackAndForth))
                .Join(FadeTo(TipsImage, 1, Seconds).Loops(4, Engine::Loop::BackAndForth));
}

void SettingsWindow::HideTips() {
    _tips.Kill();
    Tips->SetAlpha(0);
    TipsImage->SetAlpha(0);
}

// ---- Help and gifts ----------------------------------------------------------------------------------

void SettingsWindow::AskSupport() {
    if (const Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OpenWXSuport();
    Tarvik::EventManager::Fire(AnalyticsEvent{"support_button"});
}

void SettingsWindow::Redeem() {
    const std::string code(Engine::Trim(OrderInput->GetText()));
    if (code.empty())
        return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::GameError,
                                                    LocaleController::Translate("GiftCodes.Empty"));
    const Ref<PayBridgeManager> payments = PayBridgeManager::Instance();
    if (!payments) return;
    // Disables the button for up to `LongestWait` seconds, so that a second tap doesn't send the code again.
    static constexpr float LongestWait = 5;
    AllowRedeeming(false);
    const auto allowNext = [this, sent = ++_redeemings] {
        if (sent == _redeemings) AllowRedeeming(true);  // else a later code has been sent
    };
    Engine::Tasks::Current().CallAfter(this, LongestWait, {this, allowNext});
    const auto onAnswer = [this, allowNext](int32_t state, const std::string&, const std::string&) {
        if (state == static_cast<int32_t>(CDKeyState::Success))
            OrderInput->SetText("");
        else
            allowNext();
    };
    payments->UseCDKey(code, {this, onAnswer});
}

// Called when the player confirms the text field. On a phone, players also do this to close the keyboard, so
// an empty field is ignored.
void SettingsWindow::EnterCode() {
    if (OrderButton->Button()->CanBeUsed() && !Engine::Trim(OrderInput->GetText()).empty()) Redeem();
}

void SettingsWindow::AllowRedeeming(bool isAllowed) {
    OrderButton->Button()->SetInteractable(isAllowed);
}

}  // namespace Zadodir
