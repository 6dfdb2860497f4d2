// The cook's video about the finished restaurant: its likes and comments are counted, and then it starts.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/room/ending/EndEpisodeAssetsHolder.h"

namespace Zadodir {

class AnimatedCounter;
class TextWrapper;

class EndEpisodeVideoPreview final : public Engine::Component {
public:
    static constexpr float CounterDuration = 1.8f, AppearDuration = 1.3f;
    static constexpr const char* HashtagsLocalePath = "Restaurants.{0}.Windows.EndEpisodeWindow.Hashtags";

    Engine::Ref<Engine::Object> WindowRoot;
    Engine::Ref<Engine::Object> MirvetteRoot, MirvetteStartPosition;
    Engine::Ref<TextWrapper> Hashtags;
    Engine::Ref<ImageWrapper> Thumbnail, PlayImage;
    Engine::Ref<AnimatedCounter> LikesCounter, CommentsCounter;
    float PlayButtonFadeDuration = 1, ThumbnailMoveDuration = 2;
    Engine::Curve ThumbnailEase = Engine::Curve::Line();
    std::shared_ptr<const EndEpisodeAssetsHolder> Assets;

    void Show();
    void Hide();
    Engine::Sequence GetStartVideoSequence();  // ends when the thumbnail fills the screen

    static void Describe(Engine::Fields<EndEpisodeVideoPreview>& f);

private:
    void RememberPlaces();
    void AddCountersSequence();
    void AddStartPlayingSequence();
    static void StartCounter(AnimatedCounter& counter, int32_t endAmount);

    bool _isInit = false;
    Engine::Vec2 _mirvetteInitPosition, _thumbnailInitPosition;
    Engine::Vec3 _playImageInitScale, _thumbnailInitScale;
    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
