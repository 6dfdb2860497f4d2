/*
 * Turns the name of a look into what is seen: a sprite, an active object, a skeleton's animation
 * or its skin. The controller calls `SetupVariant` to put the look in place, then `ShowVariant`
 * where its appearance should be animated, or `HideView` instead of both. Picture and multi-object
 * views find their entry by the number in the name, the others by comparing the whole name.
 * Several views remember what they showed last, to animate from it or to leave a repeated look
 * alone.
 */
#include "game/room/items/RoomItemViews.h"

#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Object.h"
#include "game/room/items/RoomItemAnimations.h"

namespace Zadodir {

using Engine::Fields;

// Reads the digits between the first underscore and the next one or the end. For "premium_3_x",
// `begin` is 8 and the next underscore is at 9, so one character is taken and `Index` is 3. For
// "default_2" there is no second underscore; the length is then huge and `substr` stops at the end
// of the string.
VariantName::VariantName(const std::string& variant) : IsPremium(variant.starts_with("premium_")) {
    const size_t begin = variant.find('_') + 1;
    // Other names, the empty one included, keep `Index` at -1, for which `In` returns null.
    if (!IsPremium && !variant.starts_with("default_")) return;
    const std::string number = variant.substr(begin, variant.find('_', begin) - begin);
    if (!Engine::TryParse(number, Index)) Index = -1;
}

// ---- Pictures ----------------------------------------------------------------------------------------

void RoomItemViewDefault::Describe(Fields<RoomItemViewDefault>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("change_animation", &RoomItemViewDefault::ChangeAnimation);
    f.Value("before", &RoomItemViewDefault::DefaultSprite);
    f.List("looks", &RoomItemViewDefault::DefaultVariants);
    f.List("premium", &RoomItemViewDefault::PremiumVariants);
}

// Skips an inactive view, so `_lastUsedSprite` remains the last picture that was on display.
void RoomItemViewDefault::RememberShown() {
    if (ViewComponent->Owner().IsActive()) _lastUsedSprite = ViewComponent->SpriteComponent()->GetSprite();
}

// The order differs on purpose. A look is remembered before it is replaced, so that `ShowVariant`
// can animate from the old picture to the new one. The default sprite is remembered after it is
// set, so the next look appears from it.
void RoomItemViewDefault::SetupVariant(const std::string& variant) {
    const VariantName name(variant);
    if (name.Index < 0) {
        ViewComponent->SetupSprite(DefaultSprite);
        return RememberShown();
    }
    RememberShown();
    const RoomSprite* sprite = name.In(DefaultVariants, PremiumVariants);
    // A valid number without an entry gives no sprite rather than the default one: "default_5"
    // with three looks passes null.
    ViewComponent->SetupSprite(sprite ? *sprite : nullptr);
}

// Relies on `SetupVariant` having stored the previous sprite. Each path that plays no animation
// calls `EndWaiting`, also when old and new sprite are the same.
void RoomItemViewDefault::ShowVariant(const std::string& variant) {
    const RoomSprite* sprite = VariantName(variant).In(DefaultVariants, PremiumVariants);
    if (!sprite || !ChangeAnimation || !ChangeAnimation->Owner().IsActive()) return EndWaiting();
    if (*sprite != _lastUsedSprite)
        ChangeAnimation->ShowAppearAnimation(_lastUsedSprite, *sprite);
    else
        EndWaiting();
    _lastUsedSprite = *sprite;
}

void RoomItemViewDefault::HideView() {
    ViewComponent->Hide();
    EndWaiting();
}

// Other effects would wait for a delayed `ChangeAnimation` that never plays.
void RoomItemViewDefault::EndWaiting() {
    if (ChangeAnimation && ChangeAnimation->Status() != ImprovementEffectStatus::Stopped)
        ChangeAnimation->StopEffect();
}

void RoomItemViewDefaultSpriteOnly::Describe(Fields<RoomItemViewDefaultSpriteOnly>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("sprite", &RoomItemViewDefaultSpriteOnly::DefaultSprite);
}
void RoomItemViewSprite::Describe(Fields<RoomItemViewSprite>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("variant", &RoomItemViewSprite::Variant);
    f.Value("sprite", &RoomItemViewSprite::ViewSprite);
}

// ---- Objects -----------------------------------------------------------------------------------------

void RoomItemTransformView::Describe(Fields<RoomItemTransformView>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("variant", &RoomItemTransformView::Variant);
}

// The animation is optional; without it the object simply stays as `SetupVariant` left it.
void RoomItemSkeletalTransformView::ShowVariant(const std::string& variant) {
    if (variant != Variant) return;
    if (const auto appearance = ViewComponent->Get<SkeletalAppearAnimation>())
        appearance->ShowAppearAnimation();
}

void RoomItemMultiTransformView::Describe(Fields<RoomItemMultiTransformView>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("before", &RoomItemMultiTransformView::DefaultVariant);
    f.List("looks", &RoomItemMultiTransformView::NormalVariants);
    f.List("premium", &RoomItemMultiTransformView::PremiumVariants);
}
// A name without an entry falls back to `DefaultVariant`. If that is missing too, the whole view
// is switched off.
void RoomItemMultiTransformView::SetupVariant(const std::string& variant) {
    const auto* found = VariantName(variant).In(NormalVariants, PremiumVariants);
    const Engine::Ref<Engine::Object> shown = found ? *found : DefaultVariant;
    ViewComponent->SetActive(shown.IsAlive());
    if (DefaultVariant) DefaultVariant->SetActive(shown == DefaultVariant);
    // Compares objects, not positions, so an object listed for two looks stays active for both.
    for (const auto* list : {&NormalVariants, &PremiumVariants})
        for (const Engine::Ref<Engine::Object>& each : *list) each->SetActive(shown == each);
}

// ---- Skeletons ---------------------------------------------------------------------------------------

void RoomAnimationVariant::Describe(Fields<RoomAnimationVariant>& f) {
    f.Value("variant", &RoomAnimationVariant::Variant);
    f.Value("transition", &RoomAnimationVariant::TransitionAnimation);
    f.Value("animation", &RoomAnimationVariant::TargetAnimation);
}
void RoomItemAnimationView::Describe(Fields<RoomItemAnimationView>& f) {
    f.Base<RoomItemViewBase>();
    f.List("animations", &RoomItemAnimationView::Animations);
}

// The first entry with the name wins. An entry with an empty name serves the look before set-up,
// which the controller requests with an empty variant.
void RoomItemAnimationView::SetupVariant(const std::string& variant) {
    const auto next = std::ranges::find(Animations, variant, &RoomAnimationVariant::Variant);
    if (next == Animations.end()) {
        // Forgetting the variant makes the next one count as the first, which starts without a
        // transition.
        _currentVariant.reset();
        return HideView();
    }
    // Comes before the comparison below, because `HideView` keeps `_currentVariant` and the same
    // look may have to reappear.
    ViewComponent->Show();
    const std::optional<std::string> before = std::exchange(_currentVariant, variant);
    if (before == variant) return;  // the variant is shown, or its transition is still playing
    // Drops the wait of an unfinished transition, so that quick changes don't pile up
    // subscriptions.
    ViewComponent->OnCompleteAnimation.Unsubscribe(this, &RoomItemAnimationView::EndTransition);
    _targetAnimation = next->TargetAnimation;
    if (_lastPlayedAnimation == _targetAnimation) return;
    // A transition leads from one look to another, so the first look goes straight to its looped
    // animation.
    if (!before || next->TransitionAnimation.empty()) return Play(_targetAnimation, true);
    Play(next->TransitionAnimation, false);
    ViewComponent->OnCompleteAnimation.Subscribe(this, &RoomItemAnimationView::EndTransition);
}

// Unsubscribes first, so that the looped animation's own completions don't call this again.
void RoomItemAnimationView::EndTransition() {
    ViewComponent->OnCompleteAnimation.Unsubscribe(this, &RoomItemAnimationView::EndTransition);
    Play(_targetAnimation, true);
}

// Does nothing if this animation was the last one played, so a running loop isn't restarted.
void RoomItemAnimationView::Play(const std::string& animation, bool loop) {
    if (std::exchange(_lastPlayedAnimation, animation) != animation)
        ViewComponent->SetupAnimation(animation, loop);
}

void SkinVariant::Describe(Fields<SkinVariant>& f) {
    f.Value("variant", &SkinVariant::Variant);
    f.Value("skin", &SkinVariant::TargetSkin);
}
void RoomItemAnimationSkinView::Describe(Fields<RoomItemAnimationSkinView>& f) {
    f.Base<RoomItemViewBase>();
    f.List("skins", &RoomItemAnimationSkinView::Animations);
}
void RoomItemAnimationSkinView::SetupVariant(const std::string& variant) {
    const auto next = std::ranges::find(Animations, variant, &SkinVariant::Variant);
    if (next == Animations.end()) {
        _currentSkin.reset();
        return HideView();
    }
    // Stores the new name and compares the old one in one step; a repeated look doesn't set the
    // skin again.
    if (std::exchange(_currentSkin, variant) == variant) return;
    ViewComponent->Show();
    ViewComponent->SetupSkin(next->TargetSkin);
}
// Forgets the look, because `SetupVariant` only shows the skeleton if the look has changed.
void RoomItemAnimationSkinView::HideView() {
    _currentSkin.reset();
    ViewComponent->Hide();
}

}  // namespace Zadodir
