/*
 * Plays the cleaning in two stages: the basic skeleton runs first, and its end starts the hide
 * animations, which fade their sprites out. The additional skeletons start together with the basic
 * one, but nothing waits for them, so `OnComplete` can fire while they still play. `Init`
 * subscribes `StopEffect` to `OnComplete`, which is how the end of the hide animations also ends
 * the effect for the rest of the room. `AwayMeanwhile` follows the active flags of the skeletons,
 * so code that changes a flag during play must call `ShowWhoWasAway` afterwards.
 */
#include "game/room/effects/CleaningRoomEffect.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

// ---- RoomItemHideAnimation ---------------------------------------------------------------------------

void RoomItemHideAnimation::Describe(Engine::Fields<RoomItemHideAnimation>& f) {
    f.Value("moves", &RoomItemHideAnimation::IsTransformAnimation);
    f.Value("root", &RoomItemHideAnimation::Root);
    f.Value("rise", &RoomItemHideAnimation::OffsetPosition);
    f.Value("stretch", &RoomItemHideAnimation::OffsetScale);
    f.List("sprites", &RoomItemHideAnimation::SpriteRenderers).Required();
    f.Value("wait", &RoomItemHideAnimation::Delay);
    f.Value("time", &RoomItemHideAnimation::Duration);
}

void RoomItemHideAnimation::Play(bool force) {
    const bool moves = IsTransformAnimation && Root;
    // With `Duration` 1.2 and a moving `Root`, the squash gets 0.6 s, the stretch 0.3 s, and the
    // rise and the fades 0.6 s each. Without movement, the fades get the full 1.2 s.
    const float time = force ? 0 : moves ? Duration / 2 : Duration;
    TweenHelper::ReplaceSequence(this, _seq);
    if (!force) _seq.Delay(Delay);
    if (moves) {
        // Read only at the first moving play, while `Root` still stands where the scene put it.
        // Play leaves `Root` raised and stretched, so reading again would add the offsets on top
        // of the earlier ones.
        if (!_default) _default = Place{Root->LocalPosition(), Root->LocalScale()};
        const Engine::Vec3 rise{OffsetPosition.X, OffsetPosition.Y, 0};
        _seq.Append(ScaleTo(Root, _default->Scale.XY() - OffsetScale, time))
            .Append(ScaleTo(Root, _default->Scale.XY() + OffsetScale, time / 2))
            .Join(MoveLocalTo(Root, _default->Position + rise, time));
    }
    for (const Ref<Engine::SpriteRenderer>& sprite : SpriteRenderers) _seq.Join(FadeTo(sprite, 0, time));
    _seq.Call({this, &RoomItemHideAnimation::Complete});
    // A forced play jumps to the end of the sequence. The callbacks are asked for so that
    // `Complete` still fires `OnComplete`.
    if (force) _seq.Complete(Engine::Callbacks::Run);
}

// The sequence is reset first, so that no running tween overwrites the restored values. `_default`
// is empty if `Root` was never moved, and then there is nothing to put back. The sprites get alpha
// 1, whatever they had before the play.
void RoomItemHideAnimation::RewindToStart() {
    TweenHelper::ResetSequence(_seq);
    if (_default && Root) {
        Root->SetLocalPosition(_default->Position);
        Root->SetLocalScale(_default->Scale);
    }
    for (const Ref<Engine::SpriteRenderer>& sprite : SpriteRenderers) sprite->SetAlpha(1);
}

// ---- Cleaning ----------------------------------------------------------------------------------------

void CleaningRoomEffect::Describe(Engine::Fields<CleaningRoomEffect>& f) {
    f.Base<BaseRoomItemImprovementEffect>();
    f.Value("basic_animation", &CleaningRoomEffect::BasicAnimation);
    f.List("more_animations", &CleaningRoomEffect::AdditionalAnimations);
    f.List("hides", &CleaningRoomEffect::RoomItemHideAnimations);
    f.Value("away_meanwhile", &CleaningRoomEffect::AwayMeanwhile);
}

void CleaningRoomEffect::Init(RoomStarter& starter) {
    BaseRoomItemImprovementEffect::Init(starter);
    if (BasicAnimation) BasicAnimation->Owner().SetActive(false);
    for (const Ref<SceneSkeletonWrapper>& skeleton : AdditionalAnimations) skeleton->Owner().SetActive(false);
    OnComplete.Subscribe(this, &CleaningRoomEffect::StopEffect);
}

void CleaningRoomEffect::PlayEffect(bool force) {
    BaseRoomItemImprovementEffect::PlayEffect(force);
    EndSkeletons();  // a skeleton may still be playing from the last time
    // This path subscribes no `OnHidden`, so it calls `Complete` itself.
    if (force) {
        for (const Ref<RoomItemHideAnimation>& animation : RoomItemHideAnimations) animation->Play(true);
        return Complete();
    }
    if (BasicAnimation)
        PlaySkeleton(BasicAnimation, [this] { PlayHideAnimations(); });
    else
        PlayHideAnimations();
    for (const Ref<SceneSkeletonWrapper>& skeleton : AdditionalAnimations) PlaySkeleton(skeleton, {});
}

void CleaningRoomEffect::PlaySkeleton(Ref<SceneSkeletonWrapper> skeleton,
                                      const std::function<void()>& onComplete) {
    skeleton->Owner().SetActive(true);
    if (const Ref<Engine::Animator> way = skeleton->Get<Engine::Animator>()) way->Play(way->State());
    // Leaves the `end` below as the sole subscriber. Handlers that other code added to this
    // skeleton's event are dropped too.
    skeleton->OnCompleteAnimation.RemoveAll();
    skeleton->PlayFirstAnimation(false);
    ShowWhoWasAway();
    // `skeleton` and `onComplete` are captured by value because `end` runs after `PlaySkeleton`
    // has returned.
    const auto end = [this, skeleton, onComplete] {
        skeleton->OnCompleteAnimation.RemoveAll();
        skeleton->Owner().SetActive(false);
        ShowWhoWasAway();
        if (onComplete) onComplete();
    };
    skeleton->OnCompleteAnimation.Subscribe(this, end);
}

void CleaningRoomEffect::PlayHideAnimations() {
    // With nothing to hide, no `OnHidden` would ever come, so the effect completes here.
    if (RoomItemHideAnimations.empty()) return Complete();
    for (const Ref<RoomItemHideAnimation>& animation : RoomItemHideAnimations) {
        // Unsubscribing first keeps one subscription per animation when an earlier play was cut
        // off before `OnHidden` removed it.
        animation->OnComplete.Unsubscribe(this, &CleaningRoomEffect::OnHidden);
        animation->OnComplete.Subscribe(this, &CleaningRoomEffect::OnHidden);
        animation->Play(false);
    }
}

// The sender is left out of the check because this call comes from within its own sequence, which
// may still count as playing. If two animations take 1 s and 2 s, the first finds the other one
// playing and returns, and the second calls `Complete`.
void CleaningRoomEffect::OnHidden(const Ref<RoomItemHideAnimation>& animation) {
    animation->OnComplete.Unsubscribe(this, &CleaningRoomEffect::OnHidden);
    const bool isAnyLeft = std::ranges::any_of(
        RoomItemHideAnimations, [&](auto& other) { return other != animation && other->IsPlaying(); });
    if (!isAnyLeft) Complete();
}

std::vector<Ref<SceneSkeletonWrapper>> CleaningRoomEffect::Skeletons() const {
    std::vector<Ref<SceneSkeletonWrapper>> all = AdditionalAnimations;
    if (BasicAnimation) all.push_back(BasicAnimation);
    return all;
}

void CleaningRoomEffect::EndSkeletons() {
    for (const Ref<SceneSkeletonWrapper>& skeleton : Skeletons()) {
        // The handlers go before the object is switched off, so that a skeleton cut short can't
        // start the hide animations.
        skeleton->OnCompleteAnimation.RemoveAll();
        skeleton->Owner().SetActive(false);
    }
    ShowWhoWasAway();
}

// While one of two skeletons is still active, `AwayMeanwhile` stays hidden; it returns with the
// end of the last one. With no skeletons at all it is simply shown.
void CleaningRoomEffect::ShowWhoWasAway() {
    const auto isSeen = [](const Ref<SceneSkeletonWrapper>& skeleton) {
        return skeleton->Owner().IsActiveSelf();
    };
    if (AwayMeanwhile) AwayMeanwhile->SetActive(!std::ranges::any_of(Skeletons(), isSeen));
}

void CleaningRoomEffect::RewindToStart() {
    EndSkeletons();
    for (const Ref<RoomItemHideAnimation>& animation : RoomItemHideAnimations) animation->RewindToStart();
    // A rewind also counts as an end: listeners of `OnComplete` are told and `StopEffect` runs,
    // even if the effect didn't play.
    Complete();
}

}  // namespace Zadodir
