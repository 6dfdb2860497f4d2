#include "game/room/items/RoomItemViews.h"

#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Object.h"

namespace Zadodir {

using Engine::Fields;

VariantName::VariantName(const std::string& variant) : IsPremium(variant.starts_with("premium_")) {
    const size_t begin = variant.find('_') + 1;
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

void RoomItemViewDefault::RememberShown() {
    if (ViewComponent->Owner().IsActive()) _lastUsedSprite = ViewComponent->SpriteComponent()->GetSprite();
}

void RoomItemViewDefault::SetupVariant(const std::string& variant) {
    const VariantName name(variant);
    if (name.Index < 0) {
        ViewComponent->SetupSprite(DefaultSprite);
        return RememberShown();
    }
    RememberShown();
    const RoomSprite* sprite = name.In(DefaultVariants, PremiumVariants);
    ViewComponent->SetupSprite(sprite ? *sprite : nullptr);
}

void RoomItemViewDefault::ShowVariant(const std::string& variant) {
    const RoomSprite* sprite = VariantName(variant).In(DefaultVariants, PremiumVariants);
    if (!sprite || !ChangeAnimation || !ChangeAnimation->Owner().IsActive()) return;
    if (*sprite != _lastUsedSprite) ChangeAnimation->ShowAppearAnimation(_lastUsedSprite, *sprite);
    _lastUsedSprite = *sprite;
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

void RoomItemMultiTransformView::Describe(Fields<RoomItemMultiTransformView>& f) {
    f.Base<RoomItemViewBase>();
    f.Value("before", &RoomItemMultiTransformView::DefaultVariant);
    f.List("looks", &RoomItemMultiTransformView::NormalVariants);
    f.List("premium", &RoomItemMultiTransformView::PremiumVariants);
}
void RoomItemMultiTransformView::SetupVariant(const std::string& variant) {
    const auto* found = VariantName(variant).In(NormalVariants, PremiumVariants);
    const Engine::Ref<Engine::Object> shown = found ? *found : DefaultVariant;
    ViewComponent->SetActive(shown.IsAlive());
    if (DefaultVariant) DefaultVariant->SetActive(shown == DefaultVariant);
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

void RoomItemAnimationView::SetupVariant(const std::string& variant) {
    const auto next = std::ranges::find(Animations, variant, &RoomAnimationVariant::Variant);
    if (next == Animations.end()) {
        _currentVariant.reset();
        return HideView();
    }
    ViewComponent->Show();
    ViewComponent->OnCompleteAnimation.RemoveAll();
    const std::optional<std::string> before = std::exchange(_currentVariant, variant);
    if (!before) return Play(next->TargetAnimation, true);
    if (before == variant || _lastPlayedAnimation == next->TargetAnimation) return;
    if (next->TransitionAnimation.empty()) return Play(next->TargetAnimation, true);
    Play(next->TransitionAnimation, false);
    const auto settle = [this, target = next->TargetAnimation] {
        ViewComponent->OnCompleteAnimation.RemoveAll();
        Play(target, true);
    };
    ViewComponent->OnCompleteAnimation.Subscribe(this, settle);
}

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
    if (std::exchange(_currentSkin, variant) == variant) return;
    ViewComponent->Show();
    ViewComponent->SetupSkin(next->TargetSkin);
}

}  // namespace Zadodir
