#include "framework/adsystem/window/AdVideoPlayer.h"

#include "engine/app/Runtime.h"
#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

void AdVideoPlayer::Describe(Engine::Fields<AdVideoPlayer>& f) {
    f.Value("VideoPlayer", &AdVideoPlayer::_videoPlayer).Required();
}

bool AdVideoPlayer::Validate(const IInternalAdSystem& adSystem) const {
    return ValidateHelper::ValidateReference(*this, adSystem, _videoPlayer, "_videoPlayer");
}

void AdVideoPlayer::Created() {
    Engine::Runtime::Current().Paused.Add({this, &AdVideoPlayer::OnApplicationPause});
}

void AdVideoPlayer::Init(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnit) {
    _system = &system;
    _adUnit = std::move(adUnit);
    _videoSafeCheckTimer = 0;
    _hasVideoProgress = _isVideoFinished = false;
    if (!_videoPlayer)
        return system.Log(LogType::Error, "Tarvik.AdVideoPlayer.Init: no video player provided");
    _videoPlayer->Owner().SetActive(_adUnit->HasVideo());
    if (!_adUnit->HasVideo()) return system.Log(LogType::Log, "Tarvik.AdVideoPlayer.Init: no video found");

    _videoPlayer->Clear();
    system.ChangeBackgroundSoundMute(true);
    const std::string& id = _adUnit->Id;
    const bool isFile = !_adUnit->VideoUrl.empty();
    const std::string& path = isFile ? _adUnit->VideoUrl : _adUnit->VideoClip->Path;
    system.LogFormat(LogType::Log,
                     isFile ? "Tarvik.AdVideoPlayer.Init: init video '{0}' with video url '{1}'"
                            : "Tarvik.AdVideoPlayer.Init: init video '{0}' with video clip '{1}'",
                     id, path);
    system.LogFormat(LogType::Log, "Tarvik.AdVideoPlayer.Init: prepare video player video '{0}'", id);
    _videoPlayer->Prepare(path);
    // The still picture is shown until the clip's first frame comes.
    if (!isFile) _videoPlayer->SetSprite(_adUnit->VideoClip->Still);
    system.LogFormat(LogType::Log, "Tarvik.AdVideoPlayer.Init: prepare video player video '{0}' is called",
                     id);
    _videoPlayer->Prepared.Add({this, &AdVideoPlayer::OnVideoPrepared});
    _videoPlayer->EndReached.Add({this, &AdVideoPlayer::OnVideoFinished});
    _videoPlayer->Failed.Add({this, &AdVideoPlayer::OnVideoError});
}

void AdVideoPlayer::Deinit() {
    _isVideoFinished = false;
    _adUnit = nullptr;
    if (!_videoPlayer) return;
    _videoPlayer->Prepared.Remove({this, &AdVideoPlayer::OnVideoPrepared});
    _videoPlayer->EndReached.Remove({this, &AdVideoPlayer::OnVideoFinished});
    _videoPlayer->Failed.Remove({this, &AdVideoPlayer::OnVideoError});
    _videoPlayer->Owner().SetActive(false);
    _videoPlayer->Clear();
}

void AdVideoPlayer::OnVideoPrepared() {
    _system->Log(LogType::Log, "Tarvik.AdVideoPlayer.OnVideoPrepared");
    _videoPlayer->Play();
    OnPrepared.Fire(*this);
}

void AdVideoPlayer::OnVideoFinished() {
    _system->Log(LogType::Log, "Tarvik.AdVideoPlayer.OnVideoFinished");
    _isVideoFinished = true;
    _videoPlayer->Stop();
}

void AdVideoPlayer::OnApplicationPause(bool pauseStatus) {
    if (!_adUnit || !_videoPlayer) return;
    _system->LogFormat(LogType::Log, "Tarvik.AdVideoPlayer.OnApplicationPause: pauseStatus = {0}",
                       pauseStatus);
    if (pauseStatus)
        _videoPlayer->Pause();
    else if (!_isVideoFinished)
        _videoPlayer->Play();
}

void AdVideoPlayer::Step() {
    if (!_adUnit || _adUnit->Type != "Video" || !_videoPlayer) return;
    // A clip of a single frame never shows a second one, so its end counts as progress, too.
    _hasVideoProgress |= _videoPlayer->FrameNumber() > 0 || _isVideoFinished;
    if (_hasVideoProgress) return;
    _videoSafeCheckTimer += Engine::Clock::Current().Delta();
    if (_videoSafeCheckTimer < VideoSafeCheckDelay) return;
    OnVideoError(
        "Tarvik.AdVideoPlayer.TryPerformVideoSafeCheck: failed to start video in safe time interval, force "
        "close window");
}

void AdVideoPlayer::SetDirectAudioMute(int trackIndex, bool mute) {
    if (trackIndex == 0 && _videoPlayer) _videoPlayer->SetMuted(mute);
}

}  // namespace Tarvik
