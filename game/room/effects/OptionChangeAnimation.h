// How one look of a thing gives way to the next: along an edge that runs over it, or in a growing circle.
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

// By itself it changes nothing.
class OptionChangeAnimation : public BaseImprovementEffect {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<Engine::SpriteRenderer> MainRenderer;

    // Either may be missing.
    virtual void ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite);
    void Destroyed() override;

    static void Describe(Engine::Fields<OptionChangeAnimation>& f);

protected:
    virtual void FinishAnimation();
    Engine::SpriteRenderer& Replacer();  // shows the old look behind the new one
    bool IsReady(float animTime);  // keeps the renderer's own material; false when there is no time to play

    Engine::Sequence Seq;

private:
    Engine::Ref<Engine::SpriteRenderer> _replacer;
    std::shared_ptr<const Engine::Material> _sourceMaterial;
    bool _knowsSource = false;
};

// The new look comes up from below, or down from above.
class StateFadeAnimation final : public OptionChangeAnimation {
public:
    float AnimTime = 2;
    float EffectWidth = 0.05f;          // of the soft edge, as a share of the thing's height
    Engine::Vec2 VerticalBounds{0, 1};  // from where to where, as shares of it
    bool DirectionToggle = false;       // upwards
    Engine::Ref<ParticleSpriteEdgeEffect> ParticleEffect;  // runs along the edge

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
    float EffectWidth = 0.05f;                      // of the soft edge, as a share of the circle
    Engine::Ref<Engine::Object> EffectCenterPoint;  // not said: the thing's own middle

    void ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite) override;

    static void Describe(Engine::Fields<StateFadeCircular>& f);

private:
    float Progress() const { return _progress; }
    void SetProgress(float progress);

    float _progress = 0;
    std::shared_ptr<Engine::Material> _effectMaterial;
};

// Sparks along the edge that runs over a thing, where there is something of it.
class ParticleSpriteEdgeEffect final : public Engine::Component {
public:
    Engine::Ref<Engine::ParticleEffect> Sparks;  // more of them are made where the thing has several parts

    void ShowEffect(Engine::Ref<Engine::SpriteRenderer> targetRenderer);
    void Follow(float y);  // where the edge is, in the world
    void StopEffect();

    static void Describe(Engine::Fields<ParticleSpriteEdgeEffect>& f);

private:
    Engine::ParticleEffect& Part(size_t index);

    Engine::Ref<Engine::SpriteRenderer> _target;
    std::vector<Engine::Ref<Engine::ParticleEffect>> _parts;
};

}  // namespace Zadodir
