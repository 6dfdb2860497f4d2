// Animations for the upgrades puzzle, and `PartialImage`, which shows a piece of its picture.
#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Math.h"
#include "engine/data/Enum.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Engine {
class Image;
class Material;
class ParticleEffect;
class Sprite;
}  // namespace Engine

namespace Zadodir {

NAMED_ENUM(ImageRevealDirection, TopToBottom = 0, BottomToTop = 1, RightToLeft = 2, LeftToRight = 3)

class PuzzleImageRevealAnimation final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;
    std::shared_ptr<const Engine::Material> MaterialFab;  // has the effect "wavy reveal"
    float Duration = 2;
    float EffectWidth = 0.05f;  // the width of the soft edge, as a share of the image's size
    ImageRevealDirection Direction = ImageRevealDirection::LeftToRight;

    void ShowAppearAnimation();
    void ShowHideAnimation();
    ImageRevealDirection GetOppositeRevealDirection() const;

    static void Describe(Engine::Fields<PuzzleImageRevealAnimation>& f);

private:
    void Play(float from, float to, ImageRevealDirection direction, float factor);
    void SetupMaterial();
    float Shown() const;
    void SetShown(float value);

    Engine::OwnedSequence _seq;
    std::shared_ptr<Engine::Material> _effectMaterial;  // a copy of `MaterialFab` for this image
};

// Moves a band of particles over its object, from left to right.
class ParticleAssemblePuzzleEffect final : public Engine::Component {
public:
    float EffectWidth = 0.1f;  // the width of the band, as a share of the object's width
    float EffectDuration = 1.5f;
    Engine::Ref<Engine::ParticleEffect> Particles;  // must emit from a box that reaches one unit to each side
    Engine::Curve Ease = Engine::Curve::Line();

    void StartEffect();

    // The visible part of the band while its right end is at `end`. Positions are relative to the picture's
    // middle.
    struct Band {
        float Left, Right;
        float Middle() const { return (Left + Right) / 2; }
        float Width() const { return Right - Left; }
    };
    static Band BandAt(float end, float pictureWidth, float bandWidth);

    static void Describe(Engine::Fields<ParticleAssemblePuzzleEffect>& f);

    void Created() override { Init(); }
    void Disabled() override;

private:
    void Init();
    float End() const { return _end; }
    void SetEnd(float end);
    float BandWidth() const { return Owner().Size().X * EffectWidth; }

    bool _isInit = false;
    float _end = 0;
    Engine::OwnedSequence _seq;
};

class PartialImage final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;

    void SetupFullImage(Engine::Ref<Engine::Image> fullImage);
    void SetupImage();  // a new piece appears at the end of the frame

    // The part of the whole picture that lies behind the piece, in pixels.
    static Engine::Rect FindPiece(const Engine::Object& piece, const Engine::Image& fullImage);

    static void Describe(Engine::Fields<PartialImage>& f);

private:
    Engine::Task SetupTextureNextFrame();

    Engine::Ref<Engine::Image> _fullImage;
    std::shared_ptr<const Engine::Sprite> _partialSprite;
    Engine::TaskHandle _cutting;
};

class PuzzleEmojiAppearAnimation final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;
    float Duration = 1;
    Engine::Curve ScaleEase = Engine::Curve::Line(), FadeEase = Engine::Curve::Line();

    Engine::Sequence GetAnimation();  // sets the emoji's scale to 0 at once

    static void Describe(Engine::Fields<PuzzleEmojiAppearAnimation>& f);

private:
    Engine::OwnedSequence _seq;
    Engine::Vec3 _initialScale;
};

}  // namespace Zadodir
