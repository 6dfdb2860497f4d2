// Keeps the player's choice whether music and sounds are on, and the configs of both.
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

    // Downloads the common sounds if `target` is the EntryPoint scene.
    Engine::Promise<> OnSceneLoad(const SceneName& target);

    void Init() override { TryRefreshConfig(); }
    void PostLoad() override;
    void TryRefreshConfig() override;

private:
    std::shared_ptr<const Zadodir::SoundConfig> _soundConfig;
    std::shared_ptr<const Zadodir::MusicConfig> _musicConfig;
};

}  // namespace Zadodir
