#include "game/meta/upgrades/windows/PuzzleEffects.h"

#include "engine/graphics/Texture.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using Engine::Rect;
using Engine::Ref;
using Engine::Vec2;
using Engine::Vec3;

// ---- The revealing edge ------------------------------------------------------------------------------

void PuzzleImageRevealAnimation::Describe(Engine::Fields<PuzzleImageRevealAnimation>& f) {
    PARTS(f, Image);
    f.Value("material", &PuzzleImageRevealAnimation::MaterialFab).Required();
    f.Value("duration", &PuzzleImageRevealAnimation::Duration);
    f.Value("width", &PuzzleImageRevealAnimation::EffectWidth);
    f.Value("direction", &PuzzleImageRevealAnimation::Direction);
}

ImageRevealDirection PuzzleImageRevealAnimation::GetOppositeRevealDirection() const {
    using enum ImageRevealDirection;
    switch (Direction) {
        case TopToBottom:
            return BottomToTop;
        case BottomToTop:
            return TopToBottom;
        case LeftToRight:
            return RightToLeft;
        case RightToLeft:
            break;
    }
    return LeftToRight;
}

void PuzzleImageRevealAnimation::ShowAppearAnimation() {
    Play(0, 1, Direction, EffectWidth * 0.25f);
}
void PuzzleImageRevealAnimation::ShowHideAnimation() {
    Play(1, 0, GetOppositeRevealDirection(), EffectWidth * -0.25f);
}

void PuzzleImageRevealAnimation::Play(float from, float to, ImageRevealDirection direction, float factor) {
    SetupMaterial();
    _effectMaterial->SetFloat("_Width", EffectWidth);
    _effectMaterial->SetFloat("_Factor", factor);
    _effectMaterial->SetFloat("_InvDirection", static_cast<float>(direction));
    SetShown(from);
    TweenHelper::ReplaceSequence(this, _seq)
        .Append(Engine::TweenTo(Ref<PuzzleImageRevealAnimation>(this), &PuzzleImageRevealAnimation::Shown,
                                &PuzzleImageRevealAnimation::SetShown, to, Duration));
}

void PuzzleImageRevealAnimation::SetupMaterial() {
    if (_effectMaterial && Image->GetMaterial() == _effectMaterial) return;
    if (!_effectMaterial) _effectMaterial = MaterialFab->Copy();
    Image->SetMaterial(_effectMaterial);
}

float PuzzleImageRevealAnimation::Shown() const {
    return _effectMaterial->GetFloat("_Value");
}
void PuzzleImageRevealAnimation::SetShown(float value) {
    // `_Area` is in world coordinates, which change when the window moves.
    const Rect area = Image->Owner().LocalRect();
    const Vec2 low = Image->Owner().PointToWorld({area.Left(), area.Bottom()}).XY();
    const Vec2 high = Image->Owner().PointToWorld({area.Right(), area.Top()}).XY();
    _effectMaterial->SetVector("_Area", {low.X, low.Y, high.X - low.X, high.Y - low.Y});
    _effectMaterial->SetFloat("_Value", value);
}

// ---- The sparks --------------------------------------------------------------------------------------

void ParticleAssemblePuzzleEffect::Describe(Engine::Fields<ParticleAssemblePuzzleEffect>& f) {
    f.Value("width", &ParticleAssemblePuzzleEffect::EffectWidth);
    f.Value("duration", &ParticleAssemblePuzzleEffect::EffectDuration);
    PARTS(f, Particles);
    f.Value("ease", &ParticleAssemblePuzzleEffect::Ease);
}

void ParticleAssemblePuzzleEffect::Init() {
    if (_isInit) return;
    _isInit = true;
    Particles->Stop();
    Particles->Clear();
    Particles->SetDuration(EffectDuration);
    Owner().SetActive(false);
}

void ParticleAssemblePuzzleEffect::StartEffect() {
    Init();
    Owner().SetActive(true);
    const float half = Owner().Size().X / 2;
    SetEnd(-half);
    Particles->Play();
    TweenHelper::ReplaceSequence(this, _seq)
        .Append(Engine::TweenTo(Ref<ParticleAssemblePuzzleEffect>(this), &ParticleAssemblePuzzleEffect::End,
                                &ParticleAssemblePuzzleEffect::SetEnd, half + BandWidth(), EffectDuration)
                    .Ease(Ease));
}

ParticleAssemblePuzzleEffect::Band ParticleAssemblePuzzleEffect::BandAt(float end, float pictureWidth,
                                                                        float bandWidth) {
    const float half = pictureWidth / 2;
    return {std::max(end - bandWidth, -half), std::min(end, half)};
}

void ParticleAssemblePuzzleEffect::SetEnd(float end) {
    _end = end;
    const Band band = BandAt(end, Owner().Size().X, BandWidth());
    Particles->Owner().SetLocalPosition({band.Middle(), 0, 0});
    Particles->SetShapeScale({band.Width() / 2, Owner().Size().Y / 2});
    Particles->SetRateScale(band.Width() / BandWidth());
}

void ParticleAssemblePuzzleEffect::Disabled() {
    _seq.Kill();
    Owner().SetActive(false);
    Particles->Stop();
}

// ---- Pieces ------------------------------------------------------------------------------------------

void PartialImage::Describe(Engine::Fields<PartialImage>& f) {
    PARTS(f, Image);
}

void PartialImage::SetupFullImage(Ref<Engine::Image> fullImage) {
    if (_fullImage == fullImage) return;
    _fullImage = fullImage;
    _partialSprite = nullptr;
}

void PartialImage::SetupImage() {
    if (!_fullImage) return;
    if (_partialSprite) return Image->SetSprite(_partialSprite);
    if (!_cutting.IsRunning()) _cutting = Run(SetupTextureNextFrame());
}

Engine::Task PartialImage::SetupTextureNextFrame() {
    co_await Engine::EndOfFrame();
    if (!_fullImage) co_return;
    const std::shared_ptr<const Engine::Sprite> picture = _fullImage->GetSprite();
    if (!picture || !picture->Picture) {
        Tarvik::Log::TraceError(
            GameLogTag::Utils,
            "PartialImage.SetupTextureNextFrame(): _fullImage.mainTexture is NOT of type Texture2D");
        co_return;
    }
    auto piece = std::make_shared<Engine::Sprite>();
    piece->Picture = picture->Picture;
    piece->Pixels = FindPiece(Owner(), *_fullImage);
    piece->Size = piece->Pixels.Size();
    piece->PixelsPerUnit = picture->PixelsPerUnit;
    _partialSprite = piece;
    Image->SetSprite(_partialSprite);
}

Rect PartialImage::FindPiece(const Engine::Object& piece, const Engine::Image& fullImage) {
    const Engine::Object& whole = fullImage.Owner();
    const Engine::Sprite& sprite = *fullImage.GetSprite();
    const Vec3 wholeScale = whole.Scale(), pieceScale = piece.ParentScale();
    // The sprite's pixels for each unit of `whole`.
    const Vec2 pixels{sprite.Size.X / whole.Size().X, sprite.Size.Y / whole.Size().Y};
    const Rect pieceRect = piece.LocalRect();
    const Vec2 middle =
        whole.PointFromWorld(piece.PointToWorld(Vec3(pieceRect.Center()))).XY() - whole.LocalRect().Center();
    const Rect all = sprite.Pixels;
    const float width = std::min(pieceRect.Width * pieceScale.X / wholeScale.X * pixels.X, all.Width);
    const float height = std::min(pieceRect.Height * pieceScale.Y / wholeScale.Y * pixels.Y, all.Height);
    const float x = all.X - sprite.Offset.X + sprite.Size.X / 2 + middle.X * pixels.X - width / 2;
    const float y = all.Y - sprite.Offset.Y + sprite.Size.Y / 2 + middle.Y * pixels.Y - height / 2;
    return {Engine::Clamp(x, all.X, all.Right() - width), Engine::Clamp(y, all.Y, all.Top() - height), width,
            height};
}

// ---- Emojis ------------------------------------------------------------------------------------------

void PuzzleEmojiAppearAnimation::Describe(Engine::Fields<PuzzleEmojiAppearAnimation>& f) {
    PARTS(f, Image);
    f.Value("duration", &PuzzleEmojiAppearAnimation::Duration);
    f.Value("scale_ease", &PuzzleEmojiAppearAnimation::ScaleEase);
    f.Value("fade_ease", &PuzzleEmojiAppearAnimation::FadeEase);
}

Engine::Sequence PuzzleEmojiAppearAnimation::GetAnimation() {
    if (_initialScale == Vec3()) _initialScale = Owner().LocalScale();
    Owner().SetActive(true);
    Engine::FadeTo(Image, 0, Duration);
    Owner().SetLocalScale({});
    TweenHelper::ReplaceSequence(this, _seq)
        .Append(Engine::ScaleTo(&Owner(), _initialScale.XY(), Duration).Ease(ScaleEase))
        .Join(Engine::FadeTo(Image, 1, Duration).Ease(FadeEase));
    return _seq;
}

}  // namespace Zadodir
