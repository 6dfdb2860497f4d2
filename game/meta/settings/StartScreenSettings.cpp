#include "game/meta/settings/StartScreenSettings.h"

#include "engine/tween/Targets.h"
#include "framework/app/DeviceTools.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/device/VibrationController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/ui/controls/ToggleSwitch.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void StartScreenSettings::Describe(Engine::Fields<StartScreenSettings>& f) {
    PARTS(f, SettingsButton, SettingsRibbon, MusicSwitch, SoundSwitch, VibrationSwitch);
    f.Value("ribbon_places", &StartScreenSettings::RibbonPoss);
}

void StartScreenSettings::Started() {
    SettingsRibbon->SetActive(false);
    SettingsButton->RemoveAllAndAddListener({this, &StartScreenSettings::OnSettingsClick});
    const GameState& state = GameState::Instance();
    SoundController& sound = state.Get<SoundController>();
    VibrationController& vibration = state.Get<VibrationController>();
    MusicSwitch->Setup(sound.MusicEnabled(), {&sound, &SoundController::SetMusicEnabled});
    SoundSwitch->Setup(sound.SoundsEnabled(), {&sound, &SoundController::SetSoundsEnabled});
    SetActive(VibrationSwitch, Tarvik::PlatformDetector::IsMobileRuntimePlatform());
    VibrationSwitch->Setup(vibration.Enabled(), {&vibration, &VibrationController::SetEnabled});
}

void StartScreenSettings::OnSettingsClick() {
    if (!std::exchange(_canSwitchStates, false)) return;
    Slide(!_isRibbonShown);
}

bool StartScreenSettings::TryClose() {
    if (!SettingsRibbon->IsActiveSelf()) return false;
    _canSwitchStates = false;
    Slide(false);
    return true;
}

void StartScreenSettings::Slide(bool shows) {
    if (shows) SettingsRibbon->SetActive(true);
    TweenHelper::ReplaceSequence(this, _moveSequence);
    _moveSequence.Append(shows ? MoveAnchoredXTo(SettingsRibbon, RibbonPoss.Y, 0.6f)
                               : MoveAnchoredXTo(SettingsRibbon, RibbonPoss.X, 0.45f));
    _moveSequence.OnComplete({this, [this, shows] {
                                  _isRibbonShown = shows;
                                  _canSwitchStates = true;
                                  if (!shows) SettingsRibbon->SetActive(false);
                              }});
}

}  // namespace Zadodir
