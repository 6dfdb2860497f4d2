/*
 * Plays the change of an item's look: the new sprite goes onto MainRenderer under a reveal
 * material, while a second renderer behind it can keep the old sprite in view. ShowAppearAnimation
 * first asks IsReady, then fills the material and appends a tween to Seq. The tween calls
 * SetProgress, which hands the value to the material and, for the horizontal edge, to the sparks.
 * FinishAnimation must close the sequence, because it gives the renderer its source material back
 * and ends the effect.
 */
#include "game/room/effects/OptionChangeAnimation.h"

#include "engine/core/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Object.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/tween/TweenNode.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using Engine::Material;
using Engine::Ref;
using Engine::SpriteRenderer;
using Sprite = OptionChangeAnimation::Sprite;

// A sprite named "empty" stands for a look that shows nothing.
static bool ShowsSomething(const Sprite& sprite) {
    // A null sprite gets an empty name, so it counts as showing nothing. Lower case makes "Empty"
    // and "empty" alike.
    const std::string name = sprite ? Engine::ToLower(sprite->Name) : "";
    return !name.empty() && name != "empty";
}

// ---- OptionChangeAnimation ---------------------------------------------------------------------------

void OptionChangeAnimation::Describe(Engine::Fields<OptionChangeAnimation>& f) {
    PARTS(f, MainRenderer);
}

void OptionChangeAnimation::ShowAppearAnimation(const Sprite&, const Sprite&) {
    StartEffect();
}

// Made on first use and kept: a sibling of the main object with the same local position, rotation
// and scale, so that both sprites overlap. These are copied at creation; later calls return the
// same renderer without copying them again.
SpriteRenderer& OptionChangeAnimation::Replacer() {
    if (_replacer) return *_replacer;
    const Engine::Object& main = MainRenderer->Owner();
    const Ref<Engine::Object> object = Engine::Object::Create(main.Name() + " replacer", main.Parent());
    object->SetLocalScale(main.LocalScale());
    object->SetLocalRotation(main.LocalRotation());
    object->SetLocalPosition(main.LocalPosition());
    object->SetLayer(main.Layer());
    object->SetSiblingIndex(0);
    _replacer = &object->Add<SpriteRenderer>();
    const Engine::Sorting sorting = MainRenderer->GetSorting();
    _replacer->SetSorting({sorting.Layer, sorting.Order - 1});
    _replacer->SetSprite(MainRenderer->GetSprite());
    object->SetActive(false);
    return *_replacer;
}

bool OptionChangeAnimation::IsReady(float animTime) {
    StartEffect();
    TweenHelper::ReplaceSequence(this, Seq);
    // Read on the first call alone. A later call may come while the reveal material is still on
    // the renderer, and reading it then would make that the material to restore.
    if (!std::exchange(_knowsSource, true)) _sourceMaterial = MainRenderer->GetMaterial();
    if (animTime > 0) return true;
    MainRenderer->SetMaterial(_sourceMaterial);
    StopEffect();
    return false;
}

void OptionChangeAnimation::FinishAnimation() {
    // Uses the field instead of Replacer(), which would create the object just to hide it.
    if (_replacer) _replacer->Owner().SetActive(false);
    MainRenderer->SetMaterial(_sourceMaterial);
    StopEffect();
}

// ---- Along an edge -----------------------------------------------------------------------------------

void StateFadeAnimation::Describe(Engine::Fields<StateFadeAnimation>& f) {
    f.Base<OptionChangeAnimation>();
    f.Value("time", &StateFadeAnimation::AnimTime);
    f.Value("edge", &StateFadeAnimation::EffectWidth);
    f.Value("bounds", &StateFadeAnimation::VerticalBounds);
    f.Value("upwards", &StateFadeAnimation::DirectionToggle);
    f.Value("sparks", &StateFadeAnimation::ParticleEffect);
}

// The edge is placed in world units, so that it stays on the item when the view moves.
void StateFadeAnimation::SetUp(Material& material, float value, bool isUpwards) const {
    const Engine::Bounds place = MainRenderer->WorldBounds();
    // Turns shares into world units. For an item from y = 100 to 300 the height is 200: an
    // EffectWidth of 0.05 gives 10, and VerticalBounds {0.25, 1} gives 150 and 300.
    const float height = place.Max().Y - place.Min().Y;
    material.SetFloat("_Value", value);
    material.SetFloat("_Width", EffectWidth * height);
    material.SetFloat("_BotBound", place.Min().Y + VerticalBounds.X * height);
    material.SetFloat("_TopBound", place.Min().Y + VerticalBounds.Y * height);
    material.SetFloat("_InvDirection", isUpwards ? 1 : 0);
}

void StateFadeAnimation::SetProgress(float progress) {
    _progress = progress;
    _effectMaterial->SetFloat("_Value", progress);
    if (_replacerMaterial)
        _replacerMaterial->SetFloat("_Value", 1 - progress);  // the old look stays visible ahead of the edge
    if (!ParticleEffect || !ParticleEffect->Owner().IsActive()) return;
    const float bottom = _effectMaterial->GetFloat("_BotBound"), top = _effectMaterial->GetFloat("_TopBound");
    // With bounds of 100 and 300 and a progress of 0.25, the sparks are at 150 when the edge moves
    // up and at 250 when it moves down.
    ParticleEffect->Follow(DirectionToggle ? bottom + (top - bottom) * progress
                                           : top + (bottom - top) * progress);
}

void StateFadeAnimation::ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite) {
    if (!IsReady(AnimTime)) return;
    if (!_effectMaterial) _effectMaterial = std::make_shared<Material>("reveal");
    SpriteRenderer& replacer = Replacer();
    replacer.SetSprite(prevSprite);
    replacer.Owner().SetActive(prevSprite && curSprite);
    // ShowsSomething is false for null, which ends the condition before the name is read.
    const bool isEmpty = !ShowsSomething(curSprite) || Engine::ToLower(curSprite->Name) == "empty4x4";
    if (prevSprite && isEmpty) return FadeOut(prevSprite, curSprite);

    MainRenderer->SetSprite(curSprite);
    SetUp(*_effectMaterial, 0, DirectionToggle);
    // The replacer needs a material of its own, because its value runs the other way: it starts at
    // 1 with the opposite direction, and SetProgress lowers it while the main one rises.
    if (!_replacerMaterial) _replacerMaterial = std::make_shared<Material>("reveal");
    SetUp(*_replacerMaterial, 1, !DirectionToggle);
    replacer.SetMaterial(_replacerMaterial);
    MainRenderer->SetMaterial(_effectMaterial);
    if (ParticleEffect) ParticleEffect->ShowEffect(MainRenderer);
    // Comes after ShowEffect, because SetProgress passes over sparks whose object is inactive.
    SetProgress(0);
    const Ref<StateFadeAnimation> self = this;
    Seq.Append(TweenTo(self, &StateFadeAnimation::Progress, &StateFadeAnimation::SetProgress, 1, AnimTime))
        .Call({this, &StateFadeAnimation::FinishAnimation});
}

void StateFadeAnimation::FadeOut(const Sprite& hideSprite, const Sprite& afterSprite) {
    Replacer().Owner().SetActive(false);
    MainRenderer->SetSprite(hideSprite);
    // The old sprite is revealed backwards, from 1 to 0. Opposite direction and falling value
    // cancel out: with DirectionToggle set, the edge still moves from the bottom to the top.
    SetUp(*_effectMaterial, 1, !DirectionToggle);
    MainRenderer->SetMaterial(_effectMaterial);
    // The tween gets its current value from Progress(), so this must be 1 before the tween is
    // made.
    _progress = 1;
    const Ref<StateFadeAnimation> self = this;
    // The sprite is swapped before FinishAnimation restores the source material, or the old look
    // would show up whole again. The lambda holds its own copy of `afterSprite`, since the
    // reference needn't outlive this call.
    Seq.Append(TweenTo(self, &StateFadeAnimation::Progress, &StateFadeAnimation::SetProgress, 0, AnimTime))
        .Call({this, [this, afterSprite] { MainRenderer->SetSprite(afterSprite); }})
        .Wait(0.1f)
        .Call({this, &StateFadeAnimation::FinishAnimation});
}

void StateFadeAnimation::FinishAnimation() {
    OptionChangeAnimation::FinishAnimation();
    if (ParticleEffect) ParticleEffect->StopEffect();
}

// ---- In a circle -------------------------------------------------------------------------------------

void StateFadeCircular::Describe(Engine::Fields<StateFadeCircular>& f) {
    f.Base<OptionChangeAnimation>();
    f.Value("time", &StateFadeCircular::AnimTime);
    f.Value("edge", &StateFadeCircular::EffectWidth);
    f.Value("center", &StateFadeCircular::EffectCenterPoint);
}

// Here the value is the circle's radius in world units, not a share from 0 to 1.
void StateFadeCircular::SetProgress(float progress) {
    _progress = progress;
    _effectMaterial->SetFloat("_Value", progress);
}

void StateFadeCircular::ShowAppearAnimation(const Sprite& prevSprite, const Sprite& curSprite) {
    if (!IsReady(AnimTime)) return;
    if (!_effectMaterial) _effectMaterial = std::make_shared<Material>("reveal circle");
    SpriteRenderer& replacer = Replacer();
    replacer.SetSprite(prevSprite);
    // The circle grows over the new look. It shrinks over the old one if there is an old sprite
    // and the new one shows nothing.
    const bool appears = !prevSprite || ShowsSomething(curSprite);
    replacer.Owner().SetActive(appears && prevSprite && curSprite);
    MainRenderer->SetSprite(appears ? curSprite : prevSprite);

    const Engine::Bounds place = MainRenderer->WorldBounds();
    const Engine::Vec2 middle = EffectCenterPoint ? EffectCenterPoint->Position().XY() : place.Center.XY();
    // `whole` is the circle's largest radius: the distance from `middle` to the item's farthest corner, plus
    // the width of the soft edge.
    const float x = std::max(place.Max().X - middle.X, middle.X - place.Min().X);
    const float y = std::max(place.Max().Y - middle.Y, middle.Y - place.Min().Y);
    // With distances of 300 and 400 the farthest corner is 500 away; an EffectWidth of 0.05 makes
    // `whole` 525 and the soft edge 26.25.
    const float whole = std::hypot(x, y) * (1 + EffectWidth);
    _effectMaterial->SetVector("_Pos", {middle.X, middle.Y});
    _effectMaterial->SetFloat("_Width", whole * EffectWidth);
    SetProgress(appears ? 0 : whole);
    MainRenderer->SetMaterial(_effectMaterial);
    const Ref<StateFadeCircular> self = this;
    Seq.Append(TweenTo(self, &StateFadeCircular::Progress, &StateFadeCircular::SetProgress,
                       appears ? whole : 0, AnimTime)
                   .Ease(Engine::Ease::InOutSine));
    if (!appears) Seq.Call({this, [this, curSprite] { MainRenderer->SetSprite(curSprite); }}).Wait(0.1f);
    Seq.Call({this, &StateFadeCircular::FinishAnimation});
}

// ---- Sparks ------------------------------------------------------------------------------------------

void ParticleSpriteEdgeEffect::Describe(Engine::Fields<ParticleSpriteEdgeEffect>& f) {
    PARTS(f, Sparks);
}

void ParticleSpriteEdgeEffect::ShowEffect(Ref<SpriteRenderer> targetRenderer) {
    _target = targetRenderer;
    Owner().SetActive(true);
}

// Index 0 is Sparks itself; higher ones are copies of it, made under this object when first needed
// and kept for reuse.
Engine::ParticleEffect& ParticleSpriteEdgeEffect::Part(size_t index) {
    if (_parts.empty()) _parts.push_back(Sparks);
    while (_parts.size() <= index)
        _parts.push_back(Sparks->Owner().Copy(&Owner())->Get<Engine::ParticleEffect>());
    return *_parts[index];
}

void ParticleSpriteEdgeEffect::Follow(float y) {
    constexpr size_t Most = 5;
    constexpr float Shortest = 50;
    const Sprite sprite = _target ? _target->GetSprite() : nullptr;
    if (!sprite) return;
    const Engine::Bounds place = _target->WorldBounds();
    const float width = place.Max().X - place.Min().X, height = place.Max().Y - place.Min().Y;
    const float progress = height > 0 ? (y - place.Min().Y) / height : 0;
    const auto count = static_cast<int64_t>(sprite->Rows.size());
    Engine::Sprite::Row row{{0, 1}};
    // With 10 rows, a progress of 0.37 picks row 3; at 1 the index would be 10, so it is clamped
    // to 9.
    if (count > 0)
        row = sprite->Rows[std::clamp<int64_t>(static_cast<int64_t>(progress * count), 0, count - 1)];
    // On an item 200 wide, a part from 0.1 to 0.3 is 40 long and is dropped; one from 0.1 to 0.4
    // is 60 long and stays.
    std::erase_if(row, [&](Engine::Vec2 part) { return (part.Y - part.X) * width < Shortest; });
    row.resize(std::min(row.size(), Most));
    for (size_t i = 0; i < row.size(); ++i) {
        Engine::ParticleEffect& sparks = Part(i);
        sparks.Owner().SetPosition({place.Min().X + (row[i].X + row[i].Y) / 2 * width, y, 0});
        const float length = (row[i].Y - row[i].X) * width;
        sparks.SetShapeScale({length / 2, 1});
        sparks.SetRateScale(length / 150);  // keeps the sparks equally dense on all items
        sparks.Play();
    }
    // Effects left over from a row with more parts are stopped, not removed, so that Part can hand
    // them out again.
    for (size_t i = row.size(); i < _parts.size(); ++i) _parts[i]->Stop();
}

void ParticleSpriteEdgeEffect::StopEffect() {
    for (const Ref<Engine::ParticleEffect>& sparks : _parts) sparks->Stop();
}

}  // namespace Zadodir
