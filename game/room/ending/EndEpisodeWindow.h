// The show at the end of a restaurant: the cook's video, the room before and after, and the followers'
// comments.
#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

namespace Zadodir {

class EndEpisodeBeforeAfterView;
class EndEpisodeCommentsView;
class EndEpisodeVideoPreview;
class RoomCompleteController;
class TextWrapper;

class EndEpisodeWindow final : public BaseManagedWindow, public GoesBack {
public:
    Engine::Ref<EndEpisodeVideoPreview> VideoPreview;
    Engine::Ref<EndEpisodeBeforeAfterView> BeforeAfterView;
    Engine::Ref<EndEpisodeCommentsView> CommentsView;
    Engine::Ref<TextWrapper> TapText;
    Engine::Ref<ButtonWrapper> TapableBack, SkipButton;
    SoundId TransformationMusic;

    void Setup(RoomCompleteController& controller);
    void SkipAction();

    void GoBack() override { SkipAction(); }
    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<EndEpisodeWindow>& f);

    void Started() override;
    void Disabled() override;
    void Destroyed() override;

private:
    Engine::Ref<Engine::CanvasGroup> SkipCanvasGroup();
    void EndShow();
    void HideViews();
    void OnBeforeSnapshot();

    void StartMusic();
    void EndMusic();
    void StartUnmuteMusicSequence();
    void UnmuteMusicAfterTransformationMusicEnded();
    void OnShowRewardsAnimationStarted();
    void LeaveMusicToRewards();

    Engine::OwnedSequence _sequence, _unmuteMusicSeq;
    Engine::Ref<Engine::CanvasGroup> _skipCanvasGroup;
    Tarvik::Subscriptions _rewardsToCome;
};

}  // namespace Zadodir
