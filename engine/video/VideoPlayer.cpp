/*
 * Plays a clip by moving `_position` on in each Step and showing the picture that the decoder has
 * for that time. Prepare starts a decoder, Step waits for its result and fires Prepared, and from
 * then on Play has an effect. Stop drops the decoder and the sound but leaves the last picture, so
 * playing again needs a new Prepare.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/graphics/Texture.h"
#include "engine/time/Clock.h"
#include "engine/video/VideoDecoder.h"

namespace Engine {

// Seconds that picture and sound may be apart before FollowSound brings them together again.
static constexpr double LargestDrift = 0.1;

VideoPlayer::VideoPlayer() {
    SetKeepsShape(true);
}
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Prepare(const std::string& path) {
    Clear();
    // With a scripted clock the decoder makes its callers wait, so which picture is shown doesn't
    // depend on how fast the thread is.
    _decoder = std::make_unique<VideoDecoder>(path, Clock::Current().IsScripted());
}

void VideoPlayer::Play() {
    if (!_isPrepared || std::exchange(_isPlaying, true)) return;
    if (_sound.IsPlaying())
        _sound.SetPaused(false);
    else if (_clip && _position == 0)
        _sound =
            AudioMixer::Current().Play(_clip, {.Volume = _isMuted ? 0.f : 1.f, .IgnoresListenerPause = true});
}

void VideoPlayer::Pause() {
    _isPlaying = false;
    _sound.SetPaused(true);
}

void VideoPlayer::Stop() {
    _sound.Stop();
    _isPrepared = _isPlaying = false;
    _decoder = nullptr;
    _clip = nullptr;
}

void VideoPlayer::Clear() {
    Stop();
    _length = 0;
    _position = 0;
    _frameNumber = -1;
    _planes = {};
    SetSprite(nullptr);
    SetMaterial(nullptr);
}

void VideoPlayer::SetMuted(bool muted) {
    _isMuted = muted;
    _sound.SetVolume(muted ? 0 : 1);
}

void VideoPlayer::Disabled() {
    Stop();
}

void VideoPlayer::Step() {
    if (_decoder && !_isPrepared) return FinishPreparing();
    if (!_isPlaying) return;
    _position += Clock::Current().UnscaledDelta();
    FollowSound();
    if (const std::optional<VideoFrame> frame = _decoder->Take(_position)) Show(*frame);
    if (_position < _length) return;
    // Comes before the event, so that a listener of EndReached can prepare the next clip without
    // having it stopped here.
    Stop();
    EndReached.Fire();
}

void VideoPlayer::FinishPreparing() {
    const std::optional<VideoDecoder::Opened> opened = _decoder->Result();
    if (!opened) return;
    if (!opened->Failure.empty()) {
        Stop();
        return Failed.Fire(opened->Failure);
    }
    _length = opened->Length;
    _clip = opened->Sound;
    _isPrepared = true;
    Prepared.Fire();
}

// Keeps picture and sound together. When the sound lags, the pictures go slower instead of waiting, so that
// the clip ends even if no sound ever comes.
void VideoPlayer::FollowSound() {
    if (!_clip) return;
    // A sound that has ended counts as heard to its full length. With the sound at 2.15 and the
    // pictures at 2.00, the pictures jump to 2.15; with the sound at 1.85, a step of 0.02 seconds
    // moves them on by only 0.01.
    const double heard = _sound.IsPlaying() ? _sound.Time() : _clip->Length();
    if (heard > _position + LargestDrift)
        _position = heard;
    else if (_sound.IsPlaying() && heard < _position - LargestDrift)
        _position -= Clock::Current().UnscaledDelta() / 2;
}

void VideoPlayer::Show(const VideoFrame& frame) {
    _frameNumber = frame.Number;
    if (!frame.HasChanged()) return;
    // The first changed picture sets the size of the three textures; later ones are written into
    // the same textures.
    if (!_planes[0]) {
        const char* const names[] = {"brightness", "_Blue", "_Red"};
        for (size_t i = 0; i < 3; ++i)
            _planes[i] = Texture::Create(names[i], frame.Planes[i].Width, frame.Planes[i].Height,
                                         Texture::Format::Alpha);
        const auto look = std::make_shared<Material>("film");
        look->SetTexture(names[1], _planes[1]);
        look->SetTexture(names[2], _planes[2]);
        SetMaterial(look);
        SetSprite(Sprite::Whole(_planes[0]));
    }
    for (size_t i = 0; i < 3; ++i) {
        const VideoFrame::Plane& plane = frame.Planes[i];
        _planes[i]->Write(0, 0, plane.Width, plane.Height, plane.Pixels.data());
    }
}

void VideoPlayer::Paint(Geometry& geometry) {
    if (GetSprite()) Image::Paint(geometry);
}

}  // namespace Engine
