// Knows whether music and sounds are switched on, and holds the newest sound configs.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct MusicConfig;
struct SoundConfig;

// These settings are saved on the device only, not in the cloud.
class SoundControllerState final : public BaseState {
public:
    bool SoundsEnabled = true;
    bool MusicEnabled = true;

    static void Describe(Engine::Fields<SoundControllerState>& f);
};

class SoundController final : public StateControllerOf<BaseState, SoundControllerState> {
public:
    static constexpr const char* CommonSoundBundleName = "sound_common";

    using StateControllerOf::StateControllerOf;

    bool SoundsEnabled() const { return LocalState->SoundsEnabled; }
    void SetSoundsEnabled(bool enabled);
    bool MusicEnabled() const { return LocalState->MusicEnabled; }
    void SetMusicEnabled(bool enabled);

    const std::shared_ptr<const Zadodir::SoundConfig>& SoundConfig() const { return _soundConfig; }
    const std::shared_ptr<const Zadodir::MusicConfig>& MusicConfig() const { return _musicConfig; }

    // On the way to the EntryPoint scene, downloads the common sounds and resolves then. For other scenes it
    // resolves at once.
    Engine::Promise<> OnSceneLoad(const SceneName& target);

    void Init() override { TryRefreshConfig(); }
    void PostLoad() override;
    void TryRefreshConfig() override;

private:
    std::shared_ptr<const Zadodir::SoundConfig> _soundConfig;
    std::shared_ptr<const Zadodir::MusicConfig> _musicConfig;
};

}  // namespace Zadodir
