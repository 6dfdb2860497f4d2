// Plays a clip in its object's rectangle, in the clip's own proportions. The sound belongs to no group of the mixer,
// so it can be heard while all groups are muted.
//
//     player->Prepared.Add({this, &X::Begin});    // void X::Begin() { player->Play(); }
//     player->Prepare("films/kitchen.ogv");
#pragma once

#include <array>

#include "engine/audio/AudioMixer.h"
#include "engine/core/Callback.h"
#include "engine/ui/Image.h"

namespace Engine {

class VideoDecoder;
struct VideoFrame;

class VideoPlayer final : public Image {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    // These fire from Step, never inside a call such as Prepare or Play.
    Listeners<> Prepared;
    Listeners<> EndReached;
    Listeners<const std::string&> Failed;  // gets the reason why the clip can't be played

    // Reads an OGV file in the background. A sprite that is set after this call shows until the first picture
    // comes.
    void Prepare(const std::string& path);
    void Play();
    void Pause();
    void Stop();   // ends the clip for good; the last picture stays visible
    void Clear();  // stops the clip and removes its last picture
    void SetMuted(bool muted);

    bool IsPlaying() const { return _isPlaying; }
    float Length() const { return _length; }  // seconds; 0 until the clip is prepared
    float Position() const { return static_cast<float>(_position); }
    int FrameNumber() const { return _frameNumber; }  // number of the picture that is shown; -1: none

    void Step() override;
    void Disabled() override;

protected:
    void Paint(Geometry& geometry) override;

private:
    void FinishPreparing();
    void FollowSound();
    void Show(const VideoFrame& frame);

    std::unique_ptr<VideoDecoder> _decoder;
    std::shared_ptr<const AudioClip> _clip;
    Voice _sound;
    bool _isMuted = false;
    bool _isPrepared = false, _isPlaying = false;
    float _length = 0;
    double _position = 0;
    int _frameNumber = -1;
    std::array<std::shared_ptr<Texture>, 3> _planes;
};

}  // namespace Engine
