#include "game/room/items/RoomItemAnimations.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Scene.h"
#include "engine/skeleton/SkeletonState.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Canvas.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/messages/RoomEvents.h"
#include "game/room/items/TapProvider.h"

namespace Zadodir {

using Engine::Ref;

// ---- Hopping -----------------------------------------------------------------------------------------

void RoomItemPunchEffect::Describe(Engine::Fields<RoomItemPunchEffect>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("time", &RoomItemPunchEffect::Duration);
    f.Value("strength", &RoomItemPunchEffect::PunchStrength);
    f.Value("on_click", &RoomItemPunchEffect::PlayOnClick);
    f.List("others", &RoomItemPunchEffect::OtherEffects);
}

void RoomItemPunchEffect::SetupVariant(const std::string&) {
    TweenHelper::ResetSequence(_seq);
    _defaultYPosition = ViewComponent->LocalPosition().Y;
    _defaultYScale = ViewComponent->LocalScale().Y;
}

void RoomItemPunchEffect::Play() {
    if (!Owner().IsActive()) return;
    const float step = Duration / 3;
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Append(MoveLocalYTo(ViewComponent, _defaultYPosition + 30 * PunchStrength, step))
        .Join(ScaleYTo(ViewComponent, _defaultYScale * (1 + 0.02f * PunchStrength), step))
        .Append(MoveLocalYTo(ViewComponent, _defaultYPosition, step))
        .Join(ScaleYTo(ViewComponent, _defaultYScale * (1 - 0.05f * PunchStrength), step))
        .Append(ScaleYTo(ViewComponent, _defaultYScale, step));
    for (const Ref<RoomItemPunchEffect>& other : OtherEffects) other->Play();
}

// ---- Arriving ----------------------------------------------------------------------------------------

void RoomItemArrival::Describe(Engine::Fields<RoomItemArrival>& f) {
    f.Value("after", &RoomItemArrival::Delay);
    f.Value("fades", &RoomItemArrival::FadeTime);
    f.Value("walks", &RoomItemArrival::WalkSpeed);
}

// Ends the arrival at once. Guests who are still walking sit down.
void RoomItemArrival::Finish() {
    TweenHelper::ResetSequence(_seq);
    while (!_walkers.empty()) SitDown(_walkers.front().Guest);
}

void RoomItemArrival::SetupVariant(const std::string& variant) {
    const bool wasThere = std::exchange(_isThere, VariantName(variant).Index >= 0);
    _isNew = _isThere && !wasThere;
    // A new look of the item doesn't stop guests who are walking in.
    if (!_isThere || _walkers.empty()) Finish();
}

void RoomItemArrival::ShowVariant(const std::string&) {
    if (!_isNew) return;  // nothing arrives when only the item's look changes
    TweenHelper::ReplaceSequence(this, _seq);
    if (FadeTime > 0) {
        for (const auto& sprite : Owner().AllBelow<Engine::SpriteRenderer>()) {
            const float alpha = sprite->GetColor().A;
            sprite->SetAlpha(0);
            _seq.Insert(Delay, FadeTo(sprite, alpha, FadeTime));
        }
        return;
    }
    float start = Delay;
    for (const auto& child : Owner().Children()) {
        const Ref<Engine::Object> one = child.get();
        if (WalkSpeed > 0) {
            WalkIn(*one, start);
            start += 0.3f;
            continue;
        }
        const Engine::Vec2 size{one->LocalScale().X, one->LocalScale().Y};
        one->SetLocalScale({0, 0, 1});
        _seq.Insert(start, ScaleTo(one, size, 0.35f).Ease(Engine::Ease::OutBack));
        start += 0.15f;
    }
}

void RoomItemArrival::WalkIn(Engine::Object& guest, float start) {
    constexpr float BeyondTheEdge = 200;
    const Ref<Engine::Camera> camera = Engine::Camera::Main();
    Walker walker{&guest, guest.AllBelow<Engine::Skeleton>(), ""};
    if (!camera || walker.Pictures.empty()) return;
    walker.Seated = walker.Pictures.front()->State()->Current()->Name();
    walker.Pictures.front()->Play("walk", true);
    for (size_t i = 1; i < walker.Pictures.size(); ++i) walker.Pictures[i]->Owner().SetActive(false);
    _walkers.push_back(std::move(walker));

    const Engine::Rect view = camera->WorldRect();
    const Engine::Vec3 seat = guest.Position();
    Engine::Vec3 door = seat;
    door.X = guest.LocalScale().X < 0 ? std::max(view.Right(), seat.X) + BeyondTheEdge
                                      : std::min(view.Left(), seat.X) - BeyondTheEdge;
    guest.SetPosition(door);
    const float seconds = std::abs(seat.X - door.X) / WalkSpeed;
    _seq.Insert(start, MoveTo(&guest, seat, seconds).Ease(Engine::Ease::Linear));
    _seq.CallAt(start + seconds, {this, [this, one = Ref<Engine::Object>(&guest)] { SitDown(one); }});
}

void RoomItemArrival::SitDown(const Ref<Engine::Object>& guest) {
    const auto walker = std::ranges::find(_walkers, guest, &Walker::Guest);
    if (walker == _walkers.end()) return;
    for (const Ref<Engine::Skeleton>& picture : walker->Pictures) {
        if (!picture) continue;
        picture->Owner().SetActive(true);
        picture->Play(walker->Seated, true);
    }
    _walkers.erase(walker);
}

// ---- A skeleton --------------------------------------------------------------------------------------

void SkeletalAppearAnimation::Describe(Engine::Fields<SkeletalAppearAnimation>& f) {
    PARTS(f, Anim);
    f.Value("time", &SkeletalAppearAnimation::AnimTime);
    f.Value("upwards", &SkeletalAppearAnimation::DirectionToggle);
    f.Value("bounds", &SkeletalAppearAnimation::VerticalBounds);
}

void SkeletalAppearAnimation::ShowAppearAnimation() {
    TweenHelper::ReplaceSequence(this, _seq);
    if (AnimTime <= 0) return;
    const Engine::Bounds place = Anim->WorldBounds();
    if (!_material) _material = std::make_shared<Engine::Material>("reveal");
    _material->SetFloat("_BotBound", place.Min().Y);
    _material->SetFloat("_TopBound", place.Max().Y);
    _material->SetFloat("_Width", 0.05f * (place.Max().Y - place.Min().Y));
    _material->SetFloat("_InvDirection", DirectionToggle ? 1 : 0);
    SetHeight(StartHeight());
    Anim->SetMaterial(_material);
    const Ref<SkeletalAppearAnimation> self = this;
    _seq.Append(TweenTo(self, &SkeletalAppearAnimation::Height, &SkeletalAppearAnimation::SetHeight,
                        EndHeight(), AnimTime))
        .Call({this, &SkeletalAppearAnimation::Finish});
}

void SkeletalAppearAnimation::Finish() {
    if (Anim) Anim->SetMaterial(nullptr);
}

void RoomClickAnimation::Describe(Engine::Fields<RoomClickAnimation>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("animation", &RoomClickAnimation::AnimationOnClick).Required();
    f.Value("start", &RoomClickAnimation::StartAnimTime);
    f.Value("only_then", &RoomClickAnimation::HideIfNoAnimSet);
}

// Updates `_idleAnimName`, because another look of the item may loop another animation.
void RoomClickAnimation::RememberIdle() {
    const auto state = ViewComponent->PlaybackState();
    const auto played = state ? state->Current() : nullptr;
    if (played && played->Loops()) _idleAnimName = played->Name();
}

std::string RoomClickAnimation::CurrentAnimationName() const {
    const auto state = ViewComponent->PlaybackState();
    const auto played = state ? state->Current() : nullptr;
    return played ? played->Name() : "";
}

void RoomClickAnimation::Play() {
    if (!Owner().IsActive() || _isAnimationPlaying) return;
    RememberIdle();
    if (HideIfNoAnimSet) ViewComponent->Owner().SetActive(true);
    ViewComponent->Initialize(true);
    ViewComponent->SetupAnimation(AnimationOnClick, false);
    ViewComponent->RewindToTime(StartAnimTime);
    ViewComponent->OnCompleteAnimation.Subscribe(this, &RoomClickAnimation::OnComplete);
    Tarvik::EventManager::Fire(RoomClickAnimation_Play{});
    _isAnimationPlaying = true;
}

void RoomClickAnimation::OnComplete() {
    ViewComponent->OnCompleteAnimation.Unsubscribe(this, &RoomClickAnimation::OnComplete);
    _isAnimationPlaying = false;
    if (!_idleAnimName.empty() && _idleAnimName != AnimationOnClick) {
        ViewComponent->ClearTracks();
        ViewComponent->SetupAnimation(_idleAnimName, true);
        ViewComponent->SetupPause(false);
    } else if (HideIfNoAnimSet) {
        ViewComponent->Owner().SetActive(false);
    }
}

void RoomClickAnimation::SetupVariant(const std::string& variant) {
    if (std::exchange(_variant, variant) != variant && _isAnimationPlaying) OnComplete();
}

void RoomClickAnimation::Disabled() {
    if (std::exchange(_isAnimationPlaying, false) && ViewComponent) ViewComponent->Initialize(true);
}

// ---- Touches -----------------------------------------------------------------------------------------

void ImprovementChangeTapAnimation::Describe(Engine::Fields<ImprovementChangeTapAnimation>& f) {
    PARTS(f, Animation);
}

void ImprovementChangeTapAnimation::Started() {
    Hide();
    const Ref<TapProvider> taps = Engine::Scenes::Current().Get<TapProvider>();
    if (!taps) return;
    taps->PointerUpEventBus.Subscribe(this, [this](const Engine::Vec3&) { Hide(); });
    taps->BeginDragEventBus.Subscribe(this, &ImprovementChangeTapAnimation::Hide);
    taps->LongPointStartedEventBus.Subscribe(this, &ImprovementChangeTapAnimation::OnLongPress);
}

void ImprovementChangeTapAnimation::OnLongPress(const Engine::Vec3& position) {
    Owner().SetActive(true);
    Animation->Initialize(true);
    Animation->SetupAnimation("upper", false);
    Owner().SetPosition({position.X, position.Y, Owner().Position().Z});
    // Near the top of the screen the marker hangs below the finger, elsewhere it stands above it.
    const Ref<DefaultCamera> camera = DefaultCamera::Instance();
    const float room = Engine::Screen::Current().Height() - 300;
    const bool hangs = camera && camera->Camera()->WorldToScreen(position).Y > room;
    Owner().SetLocalScale({1, hangs ? 1.f : -1.f, 1});
}

void ImprovementChangeHint::Started() {
    Owner().SetActive(false);
    if (const Ref<TapProvider> taps = Engine::Scenes::Current().Get<TapProvider>())
        taps->ChangeableClickedEventBus.Subscribe(this, &ImprovementChangeHint::Show);
}

void ImprovementChangeHint::Describe(Engine::Fields<ImprovementChangeHint>& f) {
    f.Value("least_priority", &ImprovementChangeHint::LeastPriority);
}

// Shows the hint above the finger, or below it where its parent has no room above.
void ImprovementChangeHint::Show(const Engine::Vec3& position, int32_t priority) {
    const Ref<DefaultCamera> camera = DefaultCamera::Instance();
    if (!camera || priority < LeastPriority) return;
    Owner().SetPosition(Engine::Canvas::PlaceOver(position, camera->Owner(), Owner()));
    const Engine::Rect room = Owner().Parent()->LocalRect();
    const Engine::Vec2 size = Owner().Size(), half = size / 2, at = Owner().LocalPosition().XY();
    const float above = at.Y + size.Y * 1.5f, below = at.Y - size.Y * 1.5f;
    Owner().SetLocalPosition({Engine::Clamp(at.X, room.Left() + half.X, room.Right() - half.X),
                              above + half.Y <= room.Top() ? std::max(above, room.Bottom() + half.Y) : below,
                              0});
    Owner().SetActive(false);  // restarts its animation
    Owner().SetActive(true);
}

}  // namespace Zadodir
