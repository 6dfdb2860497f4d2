#include "game/core/sound/SoundController.h"

#include "framework/bundles/IBundlesLoader.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/core/sound/SoundConfig.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

void SoundControllerState::Describe(Engine::Fields<SoundControllerState>& f) {
    f.Base<BaseState>();
    f.Value("SoundsEnabled", &SoundControllerState::SoundsEnabled);
    f.Value("MusicEnabled", &SoundControllerState::MusicEnabled);
}

void SoundController::SetSoundsEnabled(bool enabled) {
    LocalState->SoundsEnabled = enabled;
    Tarvik::EventManager::Fire(Settings_SoundChanged{enabled});
    Owner().SaveLocalOnly();
}

void SoundController::SetMusicEnabled(bool enabled) {
    LocalState->MusicEnabled = enabled;
    Tarvik::EventManager::Fire(Settings_MusicChanged{enabled});
    Owner().SaveLocalOnly();
}

void SoundController::PostLoad() {
    StateControllerOf::PostLoad();
    TryRefreshConfig();
}

void SoundController::TryRefreshConfig() {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    _soundConfig = Tarvik::IConfigsLoader::Current().GetLatest<Zadodir::SoundConfig>();
    _musicConfig = Tarvik::IConfigsLoader::Current().GetLatest<Zadodir::MusicConfig>();
}

Engine::Promise<> SoundController::OnSceneLoad(const SceneName& target) {
    if (target.Type != SceneType::EntryPoint) return Engine::Promise<>::Resolved();
    return Tarvik::IBundlesLoader::Current().DownloadBundle(CommonSoundBundleName).Then([](const auto&) {});
}

}  // namespace Zadodir
