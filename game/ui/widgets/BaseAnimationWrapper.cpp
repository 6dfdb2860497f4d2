/*
 * Controls a skeleton's animations, skin, speed and place in the drawing order. The methods that
 * play an animation or set a skin first call Initialize and then get the state through
 * CheckedState, which logs a missing state and returns null, so that the call has no further
 * effect. The methods for speed and data use the skeleton directly and need it to exist. Of the
 * two derived wrappers, one sorts the skeleton itself and can halt it off screen; the other sorts
 * the canvas above it and follows the transparency of a parent group.
 */
#include "game/ui/widgets/BaseAnimationWrapper.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using namespace Engine;

// ---- Animations --------------------------------------------------------------------------------------

Ref<Skeleton> BaseAnimationWrapper::Animation() const {
    return Value();
}

// Does not log, for callers to whom a missing state is no error.
Ref<SkeletonState> BaseAnimationWrapper::PlaybackState() const {
    return Animation() ? Animation()->State() : nullptr;
}

Ref<SkeletonState> BaseAnimationWrapper::CheckedState() const {
    Ref<SkeletonState> state = PlaybackState();
    if (!state) Tarvik::Log::TraceError(GameLogTag::Gameplay, "PlaybackState is null");
    return state;
}

// Null without a state, so callers test the result before using it.
Ref<PlayedAnimation> BaseAnimationWrapper::CheckedEntry(int trackIndex) const {
    Ref<SkeletonState> state = CheckedState();
    return state ? state->Current(trackIndex) : nullptr;
}

void BaseAnimationWrapper::Initialize(bool overwrite) {
    if (Animation()) Animation()->Initialize(overwrite);
    if (Ref<SkeletonState> state = PlaybackState())
        state->Completed.Add({this, &BaseAnimationWrapper::OnComplete});
}

void BaseAnimationWrapper::OnComplete() {
    // Unsubscribes before the event is fired. A listener may start another animation, which
    // subscribes again through Initialize, and a removal after the event would take away that new
    // subscription.
    if (Ref<SkeletonState> state = PlaybackState())
        state->Completed.Remove({this, &BaseAnimationWrapper::OnComplete});
    OnCompleteAnimation.Fire();
}

const std::shared_ptr<const SkeletonData>& BaseAnimationWrapper::SkeletonAsset() const {
    return Animation()->Data();
}

void BaseAnimationWrapper::SetupSkeletonData(std::shared_ptr<const SkeletonData> skeletonData) {
    // The same data again leaves the running animation untouched.
    if (SkeletonAsset() == skeletonData) return;
    Animation()->SetData(std::move(skeletonData));
    // Passes true, unlike the methods that play, because the state belongs to the data just
    // replaced.
    Initialize(true);
}

void BaseAnimationWrapper::SetupAnimation(std::string_view animName, bool loop, int trackIndex) {
    Initialize(false);
    if (Ref<SkeletonState> state = CheckedState()) state->Play(animName, loop, trackIndex);
}

void BaseAnimationWrapper::AddAnimation(std::string_view animName, bool loop, int trackIndex, float delay) {
    Initialize(false);
    if (Ref<SkeletonState> state = CheckedState()) state->Queue(animName, loop, trackIndex, delay);
}

// Takes the animation listed first in the skeleton's data. If there is none, nothing is played and
// OnStartAnimation is not fired.
void BaseAnimationWrapper::PlayFirstAnimation(bool loop, int trackIndex) {
    Initialize(false);
    Ref<SkeletonState> state = CheckedState();
    if (!state || state->Data().Animations.empty()) return;
    SetupAnimation(state->Data().Animations.front().Name, loop, trackIndex);
    RewindToStartFrame(0);
    OnStartAnimation.Fire();
}

void BaseAnimationWrapper::ClearTracks() {
    if (Ref<SkeletonState> state = CheckedState()) state->Clear();
}

void BaseAnimationWrapper::SetupSkin(std::string_view skinName) {
    Initialize(false);
    Ref<SkeletonState> state = CheckedState();
    if (!state) return;
    // The slots are reset after the change of skin, and Apply comes last so that the state acts on
    // the reset slots.
    state->SetSkin(skinName);
    state->ResetSlots();
    state->Apply();
}

// ---- Time in the animation ---------------------------------------------------------------------------

void BaseAnimationWrapper::RewindToStartFrame(int trackIndex) {
    Initialize(false);
    if (Ref<PlayedAnimation> entry = CheckedEntry(trackIndex)) entry->SetTime(entry->Start());
}

// Does not initialize first, unlike RewindToStartFrame; without a state it only logs.
void BaseAnimationWrapper::RewindToEndFrame(int trackIndex) {
    if (Ref<PlayedAnimation> entry = CheckedEntry(trackIndex)) entry->SetTime(entry->End());
}

void BaseAnimationWrapper::RewindToTime(float time, int trackIndex) {
    // The time is limited to the animation's length: with a start of 1 and an end of 3, a time of
    // 5 becomes 2.
    if (Ref<PlayedAnimation> entry = CheckedEntry(trackIndex))
        entry->SetTime(Clamp(time, 0.f, entry->End() - entry->Start()));
}

float BaseAnimationWrapper::GetCurrentTime(int trackIndex) const {
    Ref<PlayedAnimation> entry = CheckedEntry(trackIndex);
    // Returns -1 if nothing is found, as 0 is a valid time. SetupPause relies on the difference.
    return entry ? entry->Time() : -1;
}

// The length of the animation, which is also the upper limit in RewindToTime; -1 if nothing is
// found.
float BaseAnimationWrapper::GetMaxTime(int trackIndex) const {
    Ref<PlayedAnimation> entry = CheckedEntry(trackIndex);
    return entry ? entry->End() - entry->Start() : -1;
}

// ---- Speed -------------------------------------------------------------------------------------------

float BaseAnimationWrapper::TimeScale() const {
    return Animation()->TimeScale();
}

void BaseAnimationWrapper::SetupTimeScale(float scale) {
    // Stored as well, so that a speed set between pause and resume is the one that
    // SetupPause(false) applies.
    _timeScaleCache = scale;
    Animation()->SetTimeScale(scale);
}

void BaseAnimationWrapper::SetupPause(bool pause) {
    if (pause) {
        // Only the first of several pauses reads the speed. A second one would read 0, and the
        // resume would then leave the skeleton standing. With a speed of 1.5, pausing twice and
        // resuming once gives 1.5 again.
        if (!_timeScaleCached) _timeScaleCache = TimeScale();
        _timeScaleCached = true;
        Animation()->SetTimeScale(0);
    } else if (_timeScaleCached) {
        // An animation resumed at time 0 is only now starting, so its start is reported here. The
        // -1 for a missing animation does not pass this test. A resume without an earlier pause
        // does not get here.
        if (IsPlaybackStateActive() && std::abs(GetCurrentTime(0)) < 1e-6f) OnStartAnimation.Fire();
        _timeScaleCached = false;
        Animation()->SetTimeScale(_timeScaleCache);
    }
}

// ---- In the world ------------------------------------------------------------------------------------

void SceneSkeletonWrapper::Describe(Fields<SceneSkeletonWrapper>& f) {
    f.Value("disable_when_offscreen", &SceneSkeletonWrapper::DisableWhenOffscreen);
}

void SceneSkeletonWrapper::SetupSortingLayer(std::string_view layer, int order) {
    Animation()->SetSorting({SortingLayers::Find(layer), order});
}

void SceneSkeletonWrapper::SetupSortingOrder(int order) {
    // The layer is read back and passed on, because SetSorting takes both values together.
    Animation()->SetSorting({Animation()->GetSorting().Layer, order});
}

void SceneSkeletonWrapper::VisibleChanged(bool visible) {
    if (!DisableWhenOffscreen) return;
    // Changes the speed of the state, not that of the skeleton, so the speed kept by SetupPause is
    // not touched.
    if (Ref<SkeletonState> state = PlaybackState()) state->SetTimeScale(visible ? 1 : 0);
}

// ---- In a canvas -------------------------------------------------------------------------------------

// Gives the skeleton a canvas group that ignores the groups above. Otherwise the transparency of the nearest
// group above would count twice, as LateStep copies it into the skeleton's colour.
void UiSkeletonWrapper::Created() {
    Wrapper::Created();
    Ref<CanvasGroup> own = Get<CanvasGroup>();
    _parentGroup = Owner().GetAbove<CanvasGroup>(false);
    // Without a group above there is no transparency to follow, and no group is added.
    if (!_parentGroup) return;
    if (!own) own = &Owner().Add<CanvasGroup>();
    // A group that ignores its parents loses their touch settings as well, so these are copied.
    // This happens once; later changes in the parent group are followed for the transparency only.
    own->SetInteractable(_parentGroup->IsInteractable());
    own->SetBlocksTouches(_parentGroup->BlocksTouches());
    own->SetAlpha(1);
    own->SetIgnoresParentGroups(true);
}

void UiSkeletonWrapper::LateStep() {
    // Writes only on a difference. With a parent group, a value given to SetAlpha therefore lasts
    // only until the next LateStep.
    if (_parentGroup && Animation() && Alpha() != _parentGroup->Alpha()) SetAlpha(_parentGroup->Alpha());
}

Ref<Canvas> UiSkeletonWrapper::SortingCanvas() const {
    // The first canvas found is kept; while there is none, each call searches again.
    if (!_sortingCanvas) _sortingCanvas = Canvas::Above(Owner());
    return _sortingCanvas;
}

float UiSkeletonWrapper::Alpha() const {
    return Animation()->GetColor().A;
}

void UiSkeletonWrapper::SetAlpha(float alpha) {
    Animation()->SetAlpha(alpha);
}

void UiSkeletonWrapper::SetupSortingLayer(std::string_view layer, int order) {
    // Sorts the whole canvas, and with it whatever else is drawn on it. Without a canvas nothing
    // happens.
    if (SortingCanvas()) SortingCanvas()->SetSorting({SortingLayers::Find(layer), order});
}

void UiSkeletonWrapper::SetupSortingOrder(int order) {
    if (SortingCanvas()) SortingCanvas()->SetSorting({SortingCanvas()->GetSorting().Layer, order});
}

}  // namespace Zadodir
