// Shows an item of a room in one of its looks, as a picture, an object or an animation.
#pragma once

#include "game/room/effects/OptionChangeAnimation.h"
#include "game/room/items/RoomItemView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"

namespace Zadodir {

using RoomSprite = std::shared_ptr<const Engine::Sprite>;

class RoomItemViewDefault final : public RoomItemViewBase<SpriteWrapper> {
public:
    Engine::Ref<OptionChangeAnimation> ChangeAnimation;
    RoomSprite DefaultSprite;  // shown before the item is set up
    std::vector<RoomSprite> DefaultVariants, PremiumVariants;

    void SetupVariant(const std::string& variant) override;
    void ShowVariant(const std::string& variant) override;
    void HideView() override;

    static void Describe(Engine::Fields<RoomItemViewDefault>& f);

private:
    void RememberShown();
    void EndWaiting();

    RoomSprite _lastUsedSprite;
};

// A picture that is the same for all looks.
class RoomItemViewDefaultSpriteOnly final : public RoomItemViewBase<SpriteWrapper> {
public:
    RoomSprite DefaultSprite;

    void SetupVariant(const std::string&) override { ViewComponent->SetupSprite(DefaultSprite); }
    void HideView() override { ViewComponent->Hide(); }

    static void Describe(Engine::Fields<RoomItemViewDefaultSpriteOnly>& f);
};

// A picture that is only shown for one look.
class RoomItemViewSprite final : public RoomItemViewBase<SpriteWrapper> {
public:
    std::string Variant;
    RoomSprite ViewSprite;

    void SetupVariant(const std::string& variant) override {
        ViewComponent->SetupSprite(variant == Variant ? ViewSprite : nullptr);
    }
    void HideView() override { ViewComponent->Hide(); }

    static void Describe(Engine::Fields<RoomItemViewSprite>& f);
};

// An object that is only shown for one look. If `Variant` is empty, it is shown until the item is set up.
class RoomItemTransformView : public RoomItemViewBase<Engine::Object> {
public:
    std::string Variant;

    void SetupVariant(const std::string& variant) override { ViewComponent->SetActive(variant == Variant); }
    void HideView() override { ViewComponent->SetActive(false); }

    static void Describe(Engine::Fields<RoomItemTransformView>& f);
};

// A `RoomItemTransformView` for a skeleton, which appears along a moving edge.
class RoomItemSkeletalTransformView final : public RoomItemTransformView {
public:
    void ShowVariant(const std::string& variant) override;

    static void Describe(Engine::Fields<RoomItemSkeletalTransformView>& f) {
        f.Base<RoomItemTransformView>();
    }
};

class RoomItemMultiTransformView final : public RoomItemViewBase<Engine::Object> {
public:
    Engine::Ref<Engine::Object> DefaultVariant;
    std::vector<Engine::Ref<Engine::Object>> NormalVariants, PremiumVariants;

    void SetupVariant(const std::string& variant) override;
    void HideView() override { ViewComponent->SetActive(false); }

    static void Describe(Engine::Fields<RoomItemMultiTransformView>& f);
};

struct RoomAnimationVariant {
    std::string Variant, TransitionAnimation, TargetAnimation;

    static void Describe(Engine::Fields<RoomAnimationVariant>& f);
};
class RoomItemAnimationView final : public RoomItemViewBase<SceneSkeletonWrapper> {
public:
    std::vector<RoomAnimationVariant> Animations;

    void SetupVariant(const std::string& variant) override;
    void HideView() override { ViewComponent->Hide(); }

    static void Describe(Engine::Fields<RoomItemAnimationView>& f);

private:
    void Play(const std::string& animation, bool loop);
    void EndTransition();

    std::optional<std::string> _currentVariant;
    std::string _lastPlayedAnimation, _targetAnimation;
};

struct SkinVariant {
    std::string Variant, TargetSkin;

    static void Describe(Engine::Fields<SkinVariant>& f);
};
class RoomItemAnimationSkinView final : public RoomItemViewBase<SceneSkeletonWrapper> {
public:
    std::vector<SkinVariant> Animations;

    void SetupVariant(const std::string& variant) override;
    void HideView() override;

    static void Describe(Engine::Fields<RoomItemAnimationSkinView>& f);

private:
    std::optional<std::string> _currentSkin;
};

}  // namespace Zadodir
