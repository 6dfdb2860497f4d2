#include "game/ui/windows/WindowShowHideAnimation.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/ui/windows/WindowScale.h"

namespace Zadodir {

using namespace Engine;

static constexpr Vec2 Left{-1, 0}, Right{1, 0}, Up{0, 1}, Down{0, -1};
static constexpr float Away = 3000;
static constexpr float Overshoot = 20;

void WindowShowHideAnimation::Describe(Fields<WindowShowHideAnimation>& f) {
    f.Value("start_anim", &WindowShowHideAnimation::StartAnim);
    f.Value("end_anim", &WindowShowHideAnimation::EndAnim);
    f.Value("FadeGroup", &WindowShowHideAnimation::FadeGroup);
}

void WindowShowHideAnimation::Init() {
    if (_isInit) return;
    if (!FadeGroup) FadeGroup = Get<CanvasGroup>();
    bool fades = StartAnim == StartAnimType::FadeUp || EndAnim == EndAnimType::FadeDown;
    if (!FadeGroup && fades) FadeGroup = &Owner().Add<CanvasGroup>();
    _initPos = Owner().AnchoredPosition();
    _isInit = true;
}

void WindowShowHideAnimation::SetAlpha(float alpha) const {
    if (FadeGroup) FadeGroup->SetAlpha(alpha);
}

void WindowShowHideAnimation::ResetScale() {
    const float full = WindowScale(Owner());
    Owner().SetLocalScale({full, full, 1});
}

void WindowShowHideAnimation::Reset() {
    if (!_isInit) return;
    SetAlpha(1);
    ResetScale();
    ResetPosition();
    Owner().SetLocalRotation({});
}

Sequence WindowShowHideAnimation::GetShowSequence() {
    Ref<Object> window = &Owner();
    Sequence seq = TweenHelper::CreateSequence(this);
    const float full = WindowScale(*window);
    ResetScale();
    switch (StartAnim) {
        case StartAnimType::NoAnim:
            SetAlpha(1);
            return seq;
        case StartAnimType::ScaleUp:
            window->SetLocalScale({0, 0, 1});
            SetAlpha(0);
            seq.Append(ScaleTo(window, 1.1f * full, 0.245f)).Append(ScaleTo(window, full, 0.105f));
            if (FadeGroup) seq.Insert(0, FadeTo(FadeGroup, 1, 0.3f));
            return seq;
        case StartAnimType::FromLeft:
            return MoveIn(Left);
        case StartAnimType::FromRight:
            return MoveIn(Right);
        case StartAnimType::FromTop:
            return MoveIn(Up);
        case StartAnimType::FromDown:
            return MoveIn(Down);
        case StartAnimType::RotateScaleUp:
            window->SetLocalScale({0, 0, 1});
            SetAlpha(1);  // the window may have been faded out before
            return seq.Append(ScaleTo(window, full, 0.25f)).Join(TurnBy(window, 360, 0.25f));
        case StartAnimType::EventStartShow:
            return ShowForEvent();
        case StartAnimType::FadeUp:
            SetAlpha(0);
            return seq.Append(FadeTo(FadeGroup, 1, 0.25f));
    }
    return seq;
}

Sequence WindowShowHideAnimation::MoveIn(Vec2 direction) {
    Vec2 end = Owner().AnchoredPosition();
    SetAlpha(0.5f);
    Owner().SetAnchoredPosition(end + direction * Away);
    Sequence seq = TweenHelper::CreateSequence(this);
    if (FadeGroup) seq.Append(FadeTo(FadeGroup, 1, 0.3f));
    return seq.Insert(0, MoveAnchoredTo(&Owner(), end - direction * Overshoot, 0.25f).Ease(Ease::OutQuad))
        .Append(MoveAnchoredTo(&Owner(), end, 0.1f).Ease(Ease::InOutQuad));
}

Sequence WindowShowHideAnimation::ShowForEvent() {
    Vec2 end = Owner().AnchoredPosition();
    SetAlpha(0);
    Owner().SetAnchoredPosition(end + Left * Away);
    Sequence seq = TweenHelper::CreateSequence(this);
    if (FadeGroup) seq.Append(FadeTo(FadeGroup, 1, 0.3f));
    Shake shake{.Jolts = 5, .Randomness = 0, .WholeUnits = true};
    Punch punch{.Swings = 3, .Elasticity = 1};
    return seq.Insert(0.05f, MoveAnchoredTo(&Owner(), end, 0.5f))
        .Append(ShakeMove(&Owner(), {100, 0}, 0.3f, shake))
        .Insert(0.6f, PunchScale(&Owner(), {-0.004f, 0}, 0.25f, punch).Ease(Ease::InOutBounce));
}

float WindowShowHideAnimation::GetShowCallbackTime() const {
    switch (StartAnim) {
        case StartAnimType::NoAnim:
            return 0;
        case StartAnimType::ScaleUp:
            return 0.3f;
        case StartAnimType::FromTop:
            return 0.125f;
        default:
            return 0.25f;
    }
}

// At the end, the object is back at its place and size for the next time.
Sequence WindowShowHideAnimation::GetHideSequence() {
    Sequence seq = TweenHelper::CreateSequence(this);
    switch (EndAnim) {
        case EndAnimType::NoAnim:
            return seq;
        case EndAnimType::ScaleDown:
            return seq.Append(ScaleTo(&Owner(), 0, 0.34f)).Call({this, &WindowShowHideAnimation::ResetScale});
        case EndAnimType::ToLeft:
            return MoveAway(Left);
        case EndAnimType::ToRight:
            return MoveAway(Right);
        case EndAnimType::ToTop:
            return MoveAway(Up);
        case EndAnimType::ToDown:
            return MoveAway(Down);
        case EndAnimType::FadeDown:
            SetAlpha(1);
            return seq.Append(FadeTo(FadeGroup, 0, 0.3f));
    }
    return seq;
}

Sequence WindowShowHideAnimation::MoveAway(Vec2 direction) {
    ResetScale();
    Vec2 end = Owner().AnchoredPosition() + direction * Away;
    Sequence seq =
        TweenHelper::CreateSequence(this).Append(MoveAnchoredTo(&Owner(), end, 0.25f).Ease(Ease::InSine));
    if (FadeGroup) seq.Join(FadeTo(FadeGroup, 0.5f, 0.25f));
    return seq.Call({this, &WindowShowHideAnimation::ResetPosition});
}

}  // namespace Zadodir
