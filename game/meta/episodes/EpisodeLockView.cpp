/*
 * Makes the lock glide sideways after the world camera. `SetupLockedState` turns the following on,
 * `PlayUnlockAnimation` turns it off, and `LateStep` moves the lock part of the way to its goal in
 * between.
 */
#include "game/meta/episodes/EpisodeLockView.h"

#include "engine/time/Clock.h"
#include "game/core/camera/DefaultCamera.h"

namespace Zadodir {

using Engine::Vec3;

void EpisodeLockView::Describe(Engine::Fields<EpisodeLockView>& f) {
    f.Base<AnimationLockView>();
    f.Value("max_offset", &EpisodeLockView::MaxOffset);
    f.Value("transition_speed", &EpisodeLockView::TransitionSpeed);
    PARTS(f, LockItem);
}

void EpisodeLockView::SetupLockedState() {
    AnimationLockView::SetupLockedState();
    _isFollowing = true;
}
void EpisodeLockView::PlayUnlockAnimation() {
    AnimationLockView::PlayUnlockAnimation();
    _isFollowing = false;
}

Engine::Ref<Engine::Camera> EpisodeLockView::WorldCamera() {
    if (!_worldCamera && DefaultCamera::Instance()) _worldCamera = DefaultCamera::Instance()->Camera();
    return _worldCamera;
}

Vec3 EpisodeLockView::LockInitPos() {
    // A zero vector stands for "not recorded yet". The position has to be read before `LateStep`
    // first moves the lock.
    if (_maskInitPosition == Vec3()) _maskInitPosition = LockItem->Position();
    return _maskInitPosition;
}

void EpisodeLockView::LateStep() {
    if (!_isFollowing || !WorldCamera()) return;
    const auto furthest = static_cast<float>(MaxOffset);
    const float start = LockInitPos().X;
    const Vec3 position = LockItem->Position();
    if (position.X > start + furthest) return;
    // With a start of 2 and a `MaxOffset` of 5, a camera at 3 gives a goal of 5, and one at 9
    // gives 7.
    const Vec3 goal{Engine::Clamp(_worldCamera->Owner().Position().X, 0.f, furthest) + start, 0, 0};
    const float part = Engine::Clamp01(TransitionSpeed * Engine::Clock::Current().UnscaledDelta());
    LockItem->SetPosition(position + (goal - position) * part);
}

}  // namespace Zadodir
