// Animations that change an item's look along a horizontal edge or a circle.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Engine {
class Material;
class Sprite;
class SpriteRenderer;
}  // namespace Engine

namespace Zadodir {

class ParticleSpriteEdgeEffect;

class OptionChangeAnimation : public BaseImprovementEffect {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<Engine::SpriteRenderer> MainRenderer;

    // Either sprite may be null.
    virtual void ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite);

    static void Describe(Engine::Fields<OptionChangeAnimation>& f);

protected:
    virtual void FinishAnimation();
    Engine::SpriteRenderer& Replacer();  // shows the old look behind the new one
    // Starts the effect. If `animTime` isn't above 0, ends it at once and returns false.
    bool IsReady(float animTime);

    Engine::OwnedSequence Seq;

private:
    Engine::Ref<Engine::SpriteRenderer> _replacer;
    std::shared_ptr<const Engine::Material> _sourceMaterial;
    bool _knowsSource = false;
};

// The item's look changes along a horizontal edge that moves up or down.
class StateFadeAnimation final : public OptionChangeAnimation {
public:
    float AnimTime = 2;
    float EffectWidth = 0.05f;  // the width of the soft edge, as a share of the item's height
    // The lowest and highest place of the edge, as shares of the item's height.
    Engine::Vec2 VerticalBounds{0, 1};
    bool DirectionToggle = false;  // true: the edge moves upwards
    Engine::Ref<ParticleSpriteEdgeEffect> ParticleEffect;

    void ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite) override;

    static void Describe(Engine::Fields<StateFadeAnimation>& f);

protected:
    void FinishAnimation() override;

private:
    void SetUp(Engine::Material& material, float value, bool isUpwards) const;
    void FadeOut(const Sprite& hideSprite, const Sprite& afterSprite);
    float Progress() const { return _progress; }
    void SetProgress(float progress);

    float _progress = 0;
    std::shared_ptr<Engine::Material> _effectMaterial, _replacerMaterial;
};

class StateFadeCircular final : public OptionChangeAnimation {
public:
    float AnimTime = 2;
    float EffectWidth = 0.05f;  // the width of the soft edge, as a share of the largest radius
    Engine::Ref<Engine::Object> EffectCenterPoint;  // the circle's centre; default: the middle of the item

    void ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite) override;

    static void Describe(Engine::Fields<StateFadeCircular>& f);

private:
    float Progress() const { return _progress; }
    void SetProgress(float progress);

    float _progress = 0;
    std::shared_ptr<Engine::Material> _effectMaterial;
};

// Sparks along the edge that runs over an item, where the item's sprite is opaque.
class ParticleSpriteEdgeEffect final : public Engine::Component {
public:
    // Copied when the edge crosses several long opaque parts of the sprite.
    Engine::Ref<Engine::ParticleEffect> Sparks;

    void ShowEffect(Engine::Ref<Engine::SpriteRenderer> targetRenderer);
    void Follow(float y);  // `y`: the height of the edge, in world units
    void StopEffect();

    static void Describe(Engine::Fields<ParticleSpriteEdgeEffect>& f);

private:
    Engine::ParticleEffect& Part(size_t index);

    Engine::Ref<Engine::SpriteRenderer> _target;
    std::vector<Engine::Ref<Engine::ParticleEffect>> _parts;
};

}  // namespace Zadodir
