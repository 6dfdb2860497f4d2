#include "framework/adsystem/window/AdWindowControls.h"

#include "engine/input/Input.h"
#include "engine/time/Clock.h"
#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

void AdWindowControls::Describe(Engine::Fields<AdWindowControls>& f) {
    PARTS(f, CloseAdButton, ConsumeAdButton, DisableSoundButton, EnableSoundButton, ProgressImage,
          ProgressText, AdVideoPlayer);
    f.Value("AdPopup", &AdWindowControls::AdPopup);
}

bool AdWindowControls::Validate(const IInternalAdSystem& adSystem) const {
    auto isThere = [&](const Engine::AnyRef& reference, std::string_view name) {
        return ValidateHelper::ValidateReference(*this, adSystem, reference, name);
    };
    bool isValid = isThere(AdVideoPlayer, "VideoPlayer");
    if (AdVideoPlayer) isValid &= AdVideoPlayer->Validate(adSystem);
    if (AdPopup) isValid &= AdPopup->Validate(adSystem);
    isValid &= isThere(CloseAdButton, "CloseAdButton");
    isValid &= isThere(ConsumeAdButton, "ConsumeAdButton");
    isValid &= isThere(DisableSoundButton, "DisableSoundButton");
    isValid &= isThere(EnableSoundButton, "EnableSoundButton");
    isValid &= isThere(ProgressImage, "ProgressImage");
    isValid &= isThere(ProgressText, "ProgressText");
    return isValid;
}

// Subscribes in Started, because the game's ButtonWrapper removes all listeners of a button in its Created.
void AdWindowControls::Started() {
    CloseAdButton->Clicked.Add({this, &AdWindowControls::Close});
    if (AdPopup) {
        AdPopup->SubscribeButton({this, &AdWindowControls::OpenAdUrl});
        ConsumeAdButton->Clicked.Add({this, &AdWindowControls::TogglePopup});
    } else {
        ConsumeAdButton->Clicked.Add({this, &AdWindowControls::OpenAdUrl});
    }
    DisableSoundButton->Clicked.Add({this, &AdWindowControls::DisableSound});
    EnableSoundButton->Clicked.Add({this, &AdWindowControls::EnableSound});
}

void AdWindowControls::Init(Engine::Ref<IAdWindowLogic> logic,
                            std::shared_ptr<const IAdUnitState> adUnitState, IInternalAdSystem& system,
                            std::optional<float> closeAdButtonTimer) {
    _logic = logic;
    _adUnitState = std::move(adUnitState);
    _system = &system;
    if (!closeAdButtonTimer && _adUnitState->IsTestUnit)
        closeAdButtonTimer = DefaultTestRewardedVideoShowDelay;
    _closeAdButtonShowDelay = closeAdButtonTimer;
    _closeAdButtonShowTimer = closeAdButtonTimer.value_or(0);
    _lastProgress = 0;
    AdVideoPlayer->OnPrepared.Add({this, &AdWindowControls::OnVideoPrepared});
    if (AdPopup) AdPopup->Init(*_adUnitState);
    SetupView();
    ChangeVideoSound(!system.IsSoundOff());
}

void AdWindowControls::SetupView() {
    CloseAdButton->Owner().SetActive(false);
    ProgressImage->Owner().SetActive(true);
    ProgressImage->SetFill(0);
    ProgressText->Owner().SetActive(true);
    ProgressText->SetText("");
    _isSoundButtonAvailable = _adUnitState->HasVideo();
    DisableSoundButton->Owner().SetActive(_isSoundButtonAvailable);
    EnableSoundButton->Owner().SetActive(_isSoundButtonAvailable);
    if (AdPopup) AdPopup->HideAtOnce();
    // A delay of 0 shows the close button at once, unless there is a clip: then OnVideoPrepared sets a new
    // delay.
    if (_closeAdButtonShowDelay && _closeAdButtonShowTimer <= 0 && !_adUnitState->HasVideo())
        ShowCloseButton();
}

void AdWindowControls::Deinit() {
    _logic = {};
    _adUnitState = nullptr;
    _system = {};
    _closeAdButtonShowTimer = 0;
    _closeAdButtonShowDelay = {};
    _lastProgress = 0;
    if (AdVideoPlayer) AdVideoPlayer->OnPrepared.Remove({this, &AdWindowControls::OnVideoPrepared});
}

void AdWindowControls::Step() {
    if (!_logic) return;
    ShowProgress();
    CountDown();
    if (!Engine::Input::Current().IsBackPressed()) return;
    Engine::Input::Current().TakeBack();
    _logic->OnClose(CloseAdButton->Owner().IsActive(), false);
}

void AdWindowControls::ShowProgress() {
    if (!_closeAdButtonShowDelay || *_closeAdButtonShowDelay <= 0) return;
    const auto progress = static_cast<int32_t>(std::floor(_closeAdButtonShowTimer));
    if (progress == _lastProgress) return;
    _lastProgress = progress;
    ProgressText->SetText(std::to_string(progress));
    ProgressImage->SetFill((*_closeAdButtonShowDelay - static_cast<float>(progress)) /
                           *_closeAdButtonShowDelay);
}

void AdWindowControls::CountDown() {
    if (_closeAdButtonShowTimer <= 0) return;
    _closeAdButtonShowTimer -= Engine::Clock::Current().Delta();
    if (_closeAdButtonShowTimer <= 0) ShowCloseButton();
}

void AdWindowControls::ShowCloseButton() {
    CloseAdButton->Owner().SetActive(true);
    ProgressImage->Owner().SetActive(false);
    ProgressText->Owner().SetActive(false);
}

void AdWindowControls::OnVideoPrepared(Tarvik::AdVideoPlayer& player) {
    if (_closeAdButtonShowDelay && _closeAdButtonShowTimer > 0) return;
    _closeAdButtonShowDelay = std::floor(player.Length());
    _closeAdButtonShowTimer = *_closeAdButtonShowDelay;
    if (_closeAdButtonShowTimer <= 0) ShowCloseButton();
}

void AdWindowControls::TogglePopup() {
    AdPopup->IsShowing() ? AdPopup->Hide() : AdPopup->Show();
}

void AdWindowControls::ChangeVideoSound(bool isEnabled) {
    if (!_isSoundButtonAvailable) return;
    _system->LogFormat(LogType::Log, "Tarvik.AdSystem.AdWindowControls.ChangeVideoSound: isEnabled = '{0}'",
                       isEnabled);
    AdVideoPlayer->SetDirectAudioMute(0, !isEnabled);
    DisableSoundButton->Owner().SetActive(isEnabled);
    EnableSoundButton->Owner().SetActive(!isEnabled);
}

}  // namespace Tarvik
