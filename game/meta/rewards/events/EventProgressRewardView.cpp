/*
 * Holds the steps shared by the event progress views: reset the view, fill a bar once the view has
 * appeared, then fly a picture to the HUD and shrink away. Derived classes call `Init` first, set
 * the bar's starting value, and pass the filling to `WhenShown`, which runs it when the show
 * animation completes. The flight helpers return or extend sequences, so that a derived class can
 * chain them in its own order.
 */
#include "game/meta/rewards/events/EventProgressRewardView.h"

#include "engine/core/Text.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/ui/hud/BaseUI.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;

// ---- EventProgressRewardView

void EventProgressRewardView::Describe(Fields<EventProgressRewardView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("Root", &EventProgressRewardView::RootTransform).Required();
    PARTS(f, ProgressBar);
}

void EventProgressRewardView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    // A filling left from the previous reward would go on moving the bar after the new starting
    // value is set.
    _showProgressSeq.Kill();
    CustomRewardItemView::Init(rewardItem);
    // `ShrinkAway` leaves the root at scale 0, so a reused view would stay invisible without this.
    RootTransform->SetLocalScale({1, 1, 1});
    if (!BaseRewardView) return;
    // The derived views show their own picture, so the one in the base view is hidden.
    BaseRewardView->RewardImage->Owner().SetActive(false);
    ShowBy(RootTransform);
    // Clears the action of an earlier use. Derived classes set theirs after this `Init`; set
    // before it, the action would be lost.
    WhenShown({});
}

void EventProgressRewardView::WhenShown(Callback<> action) {
    if (auto animation = GetShowRewardAnimation()) animation->SetOnCompleteAction(std::move(action));
}

void EventProgressRewardView::SetBar(float value) {
    ProgressBar->Slider()->SetValue(value);
}

Sequence EventProgressRewardView::FillBar(float value, float atMost) {
    Ref<Slider> bar = ProgressBar->Slider();
    // Moving from 0.4 to 0.8 takes 2 seconds unless `atMost` is lower. A target below the current
    // value gives 0 seconds, so the bar jumps there.
    const float seconds = std::clamp((value - bar->Value()) / 0.2f, 0.f, atMost);
    _showProgressSeq = TweenHelper::CreateSequence(this).Wait(0.1f).Append(
        TweenTo(bar, &Slider::Value, &Slider::SetValue, value, seconds));
    return _showProgressSeq;
}

Sequence EventProgressRewardView::PrepareFlight(float startDelay) {
    if (!BaseRewardView) return {};
    return BaseRewardView->PrepareFlyingAnimation(startDelay).Call({this, [this] { LetFly(); }});
}

void EventProgressRewardView::ShrinkAway(const Sequence& flight) {
    flight.Append(ScaleTo(RootTransform, 0, 0.5f));
}

Sequence EventProgressRewardView::FlyTo(const Ref<Object>& picture, const BaseUI& hud, const Object& icon,
                                        const FlyingRewardBehaviour& settings) {
    // The HUD may still be sliding in, so its current offset is taken away from the icon's
    // position. The flight then aims at where the icon will rest.
    const Vec3 end = Canvas::PlaceOver(icon.Position() - hud.CurrentHideOffset(), icon, *picture);
    const float seconds = settings.RewardMoveDuration;
    // Scaling to zero happens when the flight starts, not when it is built, so the picture stays
    // visible during any steps before it.
    const auto start = [picture] { picture->SetLocalScale({0, 0, 1}); };
    return TweenHelper::CreateSequence(this)
        .Call({picture.Get(), start})
        .Append(MoveAlong(picture, settings.ConstructPath(picture->Position(), end), seconds, 5)
                    .Ease(settings.MovementEase))
        .Join(ScaleTo(picture, 1, seconds).Ease(settings.ScaleEase));
}

// ---- EventStepsRewardView

void EventStepsRewardView::Describe(Fields<EventStepsRewardView>& f) {
    f.Base<EventProgressRewardView>();
    f.Value("Reward", &EventStepsRewardView::RewardImage).Required();
    f.Value("StepText", &EventStepsRewardView::StepProgressText).Required();
    PARTS(f, Checkmark);
}

void EventStepsRewardView::ShowSteps(int32_t before, int32_t progress, int32_t needed) {
    const bool isReached = progress == needed;
    Checkmark->Owner().SetActive(isReached);
    StepProgressText->Owner().SetActive(!isReached);
    // Set at once, so that the bar already stands at the old progress while the view appears.
    SetBar(Share(before, needed));
    if (isReached) {
        // The checkmark's animation is started, put back to its first frame and paused, so it
        // waits there until the bar is full.
        Checkmark->PlayFirstAnimation(false);
        Checkmark->RewindToStartFrame();
        Checkmark->SetupPause(true);
    } else {
        StepProgressText->SetupText(Format("{0}/{1}", progress, needed));
    }
    const auto fill = [this, isReached, share = Share(progress, needed)] {
        // The limit is 5 seconds, the time for a whole bar, so it doesn't shorten any movement
        // between 0 and 1.
        Sequence filling = FillBar(share, 1 / 0.2f);
        // The call goes on the end of the sequence that `FillBar` started, so the checkmark plays
        // only after the bar has stopped.
        if (isReached) filling.Call({Checkmark.Get(), [mark = Checkmark] { mark->SetupPause(false); }});
    };
    WhenShown({this, fill});
}

}  // namespace Zadodir
