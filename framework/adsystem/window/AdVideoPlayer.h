// Plays an advert's clip, and reports an error when the clip doesn't start.
#pragma once

#include "engine/video/VideoPlayer.h"
#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik {

class AdVideoPlayer final : public Engine::Component {
public:
    static constexpr float VideoSafeCheckDelay = 3;  // seconds within which a clip has to start

    Engine::Callback<const std::string&> OnError;
    Engine::Listeners<AdVideoPlayer&> OnPrepared;

    bool Validate(const IInternalAdSystem& adSystem) const;
    void Init(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnit);
    void Deinit();

    float Length() const { return _videoPlayer->Length(); }  // seconds; 0: unknown
    void SetDirectAudioMute(int trackIndex, bool mute);      // does nothing for another `trackIndex` than 0

    static void Describe(Engine::Fields<AdVideoPlayer>& f);

    void Created() override;
    void Step() override;

private:
    void OnVideoPrepared();
    void OnVideoFinished();
    void OnVideoError(const std::string& message) {
        const auto told = OnError;
        told(message);
    }
    void OnApplicationPause(bool pauseStatus);

    Engine::Ref<Engine::VideoPlayer> _videoPlayer;
    Engine::Ref<IInternalAdSystem> _system;
    std::shared_ptr<const IAdUnitState> _adUnit;
    float _videoSafeCheckTimer = 0;
    bool _hasVideoProgress = false;
    bool _isVideoFinished = false;
};

}  // namespace Tarvik
