#include "game/room/ending/EndEpisodeWindow.h"

#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/ending/EndEpisodeBeforeAfterView.h"
#include "game/room/ending/EndEpisodeCommentsView.h"
#include "game/room/ending/EndEpisodeVideoPreview.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/room/tasks/TaskRewardWindow.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void EndEpisodeWindow::Describe(Engine::Fields<EndEpisodeWindow>& f) {
    PARTS(f, VideoPreview, BeforeAfterView, CommentsView, TapText, TapableBack, SkipButton);
    f.Value("music", &EndEpisodeWindow::TransformationMusic);
}

void EndEpisodeWindow::Started() {
    TapableBack->AddListener({this, [this] {
                                  LeaveMusicToRewards();
                                  Controller()->Hide();
                              }});
}

// The music goes on while this window is only suspended by another one.
void EndEpisodeWindow::Disabled() {
    if (!Controller() || !Controller()->IsSuspended()) EndMusic();
}
void EndEpisodeWindow::EndMusic() {
    TweenHelper::ResetSequence(_unmuteMusicSeq, Engine::Callbacks::Run);
}

void EndEpisodeWindow::Destroyed() {
    EndMusic();
}

void EndEpisodeWindow::InitWindow() {
    SkipButton->RemoveAllAndAddListener({this, &EndEpisodeWindow::SkipAction});
}

Ref<Engine::CanvasGroup> EndEpisodeWindow::SkipCanvasGroup() {
    if (!_skipCanvasGroup) _skipCanvasGroup = SkipButton->Get<Engine::CanvasGroup>();
    return _skipCanvasGroup;
}

// ---- The show ----------------------------------------------------------------------------------------

void EndEpisodeWindow::Setup(RoomCompleteController& controller) {
    TweenHelper::ReplaceSequence(this, _sequence);
    TapableBack->Button()->SetInteractable(false);
    TapText->Text()->SetAlpha(0);
    SkipCanvasGroup()->SetAlpha(1);
    SkipButton->Show();
    EventManager::Subscribe<RoomEndLevel_Snapshot>(this, &EndEpisodeWindow::OnBeforeSnapshot);
    VideoPreview->Assets = CommentsView->Assets = controller.Assets;
    VideoPreview->Show();
    BeforeAfterView->Hide();
    CommentsView->Hide();

    _sequence.Append(VideoPreview->GetStartVideoSequence());
    _sequence.Insert(_sequence.Duration() - EndEpisodeBeforeAfterView::FadeUpDuration,
                     BeforeAfterView->GetBeforeAfterSequence(controller));
    _sequence.Call({CommentsView.Get(), &EndEpisodeCommentsView::Show})
        .Wait(0.5f)
        .Append(CommentsView->GetCommentsSequence())
        .Call({this, [this] { TapableBack->Button()->SetInteractable(true); }})
        .Append(FadeTo(TapText->Text(), 1, 0.5f))
        .Join(FadeTo(SkipCanvasGroup(), 0, 0.5f))
        .Call({this, [this] { SkipButton->Hide(); }});
    StartMusic();
}

void EndEpisodeWindow::OnBeforeSnapshot() {
    VideoPreview->Hide();
    EventManager::Fire(Window_ShowBlur{false, true, false});
}

void EndEpisodeWindow::SkipAction() {
    EndShow();
    LeaveMusicToRewards();
    Controller()->Hide();
}

void EndEpisodeWindow::EndShow() {
    if (!_sequence.IsAlive()) return;
    TweenHelper::ResetSequence(_sequence);
    BeforeAfterView->ShowAllImprovements();
    HideViews();
    TapText->Text()->SetAlpha(0);
}

void EndEpisodeWindow::HideViews() {
    VideoPreview->Hide();
    BeforeAfterView->Hide();
    CommentsView->Hide();
}

void EndEpisodeWindow::DeInitWindow() {
    EndShow();
    HideViews();
    Controller()->Hide();
}

// ---- Music -------------------------------------------------------------------------------------------

void EndEpisodeWindow::StartMusic() {
    _rewardsToCome.End();
    if (!GameState::Instance().Get<SoundController>().MusicEnabled()) return;
    SoundHelper::ChangeMusicVolume(0);
    SoundHelper::PlayInPool(TransformationMusic, this, false);
    StartUnmuteMusicSequence();
    _rewardsToCome.When<RewardWindow_ShowItemsAnimStarted>(this,
                                                           &EndEpisodeWindow::OnShowRewardsAnimationStarted);
}

void EndEpisodeWindow::StartUnmuteMusicSequence() {
    // A clip that is still being loaded has no length yet, so the show's length is used.
    const float clip = SoundHelper::GetClipDuration(TransformationMusic);
    const float length = clip > 0 ? clip - 5 : _sequence.Duration();
    TweenHelper::ReplaceSequence(this, _unmuteMusicSeq);
    _unmuteMusicSeq.Wait(length).Call({this, &EndEpisodeWindow::UnmuteMusicAfterTransformationMusicEnded});
}

void EndEpisodeWindow::UnmuteMusicAfterTransformationMusicEnded() {
    _rewardsToCome.End();
    const Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    if (top && top->Get<TaskRewardWindow>()) return;
    SoundHelper::StopInPool(this, 1);
    SoundHelper::ChangeMusicVolume(1);
}

// From here on the reward window sets the music's volume.
void EndEpisodeWindow::OnShowRewardsAnimationStarted() {
    SoundHelper::StopInPool(this, 1);
    _unmuteMusicSeq.Kill();
    _rewardsToCome.End();
}

// If a reward follows, the reward window unmutes the room's music, not this window.
void EndEpisodeWindow::LeaveMusicToRewards() {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (tasks && tasks->ShouldShowTaskRewardWindow()) _unmuteMusicSeq.Kill();
}

}  // namespace Zadodir
