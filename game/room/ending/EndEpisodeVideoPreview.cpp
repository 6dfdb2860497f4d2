#include "game/room/ending/EndEpisodeVideoPreview.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/room/RoomLevelManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ease;
using Engine::Random;

// How much the thumbnail grows to fill the screen.
static constexpr float ThumbnailGrowth = 4.4f;

void EndEpisodeVideoPreview::Describe(Engine::Fields<EndEpisodeVideoPreview>& f) {
    PARTS(f, WindowRoot, MirvetteRoot, MirvetteStartPosition, Hashtags, Thumbnail, PlayImage, LikesCounter,
          CommentsCounter);
    f.Value("fade_time", &EndEpisodeVideoPreview::PlayButtonFadeDuration);
    f.Value("move_time", &EndEpisodeVideoPreview::ThumbnailMoveDuration);
    f.Value("ease", &EndEpisodeVideoPreview::ThumbnailEase);
}

void EndEpisodeVideoPreview::RememberPlaces() {
    if (std::exchange(_isInit, true)) return;
    _mirvetteInitPosition = MirvetteRoot->AnchoredPosition();
    _playImageInitScale = PlayImage->Owner().LocalScale();
    _thumbnailInitPosition = Thumbnail->Owner().AnchoredPosition();
    _thumbnailInitScale = Thumbnail->Owner().LocalScale();
}

void EndEpisodeVideoPreview::Show() {
    RememberPlaces();
    PlayImage->Owner().SetLocalScale(_playImageInitScale);
    PlayImage->SetColor(Engine::Color::White());
    Thumbnail->Owner().SetAnchoredPosition(_thumbnailInitPosition);
    Thumbnail->Owner().SetLocalScale(_thumbnailInitScale);
    LikesCounter->SetupStartCount(0);
    CommentsCounter->SetupStartCount(0);
    const Engine::Ref<RoomLevelManager> room = RoomLevelManager::Instance();
    const std::string restaurant = room ? room->RestaurantName : "";
    Hashtags->SetupText(LocaleController::Translate(Engine::Format(HashtagsLocalePath, restaurant)));
    const std::shared_ptr<const Engine::Sprite> picture = Assets->GetThumbnail(restaurant);
    Thumbnail->SetupSprite(picture);
    // Without a sprite, the image would be a white rectangle.
    Thumbnail->Owner().SetActive(picture != nullptr);
    Owner().SetActive(true);
}

void EndEpisodeVideoPreview::Hide() {
    Owner().SetActive(false);
}

Engine::Sequence EndEpisodeVideoPreview::GetStartVideoSequence() {
    RememberPlaces();
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Call({this, &EndEpisodeVideoPreview::Show});
    AddCountersSequence();
    MirvetteRoot->SetPosition(MirvetteStartPosition->Position());
    WindowRoot->SetLocalScale({0, 0, 0});
    _seq.Append(MoveAnchoredTo(MirvetteRoot, _mirvetteInitPosition, 1).Ease(Ease::OutCubic))
        .Join(ScaleTo(WindowRoot, 1, AppearDuration).Ease(Ease::OutCubic))
        .Wait(0.7f);
    AddStartPlayingSequence();
    return _seq;
}

void EndEpisodeVideoPreview::AddCountersSequence() {
    _seq.Call({this, [this] {
                   const int32_t comments = Random::Current().Int(1800, 2400);
                   const float likes = static_cast<float>(comments) * Random::Current().Float(9.5f, 10.5f);
                   StartCounter(*LikesCounter, static_cast<int32_t>(std::nearbyint(likes)));
                   StartCounter(*CommentsCounter, comments);
               }});
}

void EndEpisodeVideoPreview::StartCounter(AnimatedCounter& counter, int32_t endAmount) {
    counter.SetupStartCount(0);
    counter.SetupEndCount(endAmount);
    counter.StartAnimation(CounterDuration);
}

void EndEpisodeVideoPreview::AddStartPlayingSequence() {
    Engine::Object& picture = Thumbnail->Owner();
    _seq.Append(ScaleTo(&PlayImage->Owner(), 2, PlayButtonFadeDuration))
        .Join(FadeTo(PlayImage->Image(), 0, PlayButtonFadeDuration))
        .Wait(0.2f)
        .Append(MoveTo(&picture, Owner().Position(), ThumbnailMoveDuration).Ease(Ease::InSine))
        .Join(ScaleTo(&picture, ThumbnailGrowth * _thumbnailInitScale.Y, ThumbnailMoveDuration)
                  .Ease(ThumbnailEase));
}

}  // namespace Zadodir
