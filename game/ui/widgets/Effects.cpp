#include "game/ui/widgets/Effects.h"

#include "engine/core/Random.h"
#include "engine/skeleton/SkeletonState.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using namespace Engine;

// ---- ItemPunchEffect ---------------------------------------------------------------------------------

void ItemPunchEffect::Describe(Fields<ItemPunchEffect>& f) {
    f.Value("duration", &ItemPunchEffect::Duration);
    f.Value("TargetPivot", &ItemPunchEffect::TargetPivot);
    f.List("other_effects", &ItemPunchEffect::OtherEffects);
}

void ItemPunchEffect::SetUp() {
    if (_isSetup || !TargetPivot) return;
    _isSetup = true;
    _defaultYPosition = TargetPivot->Position().Y;
    _defaultYScale = TargetPivot->LocalScale().Y;
}

void ItemPunchEffect::Play() {
    constexpr float Height = 30;
    SetUp();
    if (!TargetPivot) return;
    const float step = Duration / 3;
    TweenHelper::ReplaceSequence(this, _seq)
        .Append(MoveYTo(TargetPivot, _defaultYPosition + Height, step))
        .Join(ScaleYTo(TargetPivot, _defaultYScale * 1.02f, step))
        .Append(MoveYTo(TargetPivot, _defaultYPosition, step))
        .Join(ScaleYTo(TargetPivot, _defaultYScale * 0.95f, step))
        .Append(ScaleYTo(TargetPivot, _defaultYScale, step));
    for (const Ref<ItemPunchEffect>& effect : OtherEffects)
        if (effect) effect->Play();
}

// ---- PopUpEffect -------------------------------------------------------------------------------------

void PopUpEffect::Enabled() {
    _size = Owner().LocalScale();
    Owner().SetLocalScale(_size * 0.5f);
    _growth = ScaleTo(&Owner(), _size.XY(), 0.2f).Ease(Ease::OutBack);
}

void PopUpEffect::Disabled() {
    _growth.Kill();
    Owner().SetLocalScale(_size);
}

// ---- ConstantRotation --------------------------------------------------------------------------------

void ConstantRotation::Describe(Fields<ConstantRotation>& f) {
    f.Value("speed", &ConstantRotation::Speed);
    f.Value("randomize_init_rotation", &ConstantRotation::RandomizeInitRotation);
}

void ConstantRotation::Started() {
    const float speed = Random::Current().Float(Speed.X, Speed.Y);
    if (RandomizeInitRotation) Owner().SetRotation(static_cast<float>(Random::Current().Int(-180, 180)));
    _seq = TweenHelper::CreateSequence(this)
               .Append(TurnBy(&Owner(), 360, 360 / speed).Ease(Ease::Linear))
               .Loops(Endless);
}

// ---- FlareAnimationView ------------------------------------------------------------------------------

void FlareAnimationView::Describe(Fields<FlareAnimationView>& f) {
    PARTS(f, Animation);
    f.Value("time_between_flares", &FlareAnimationView::TimeBetweenFlares);
}

void FlareAnimationView::Started() {
    Ref<SkeletonState> state = Animation->PlaybackState();
    Ref<PlayedAnimation> flare = state ? state->Current(0) : nullptr;
    if (!flare) return;
    const std::string name = flare->Name();
    Animation->SetupAnimation(name, false, 0);
    TweenHelper::ReplaceSequence(this, _flareSequence)
        .Call({this, &FlareAnimationView::Flare})
        .Wait(TimeBetweenFlares)
        .Loops(Endless);
}

// ---- FadeImage ---------------------------------------------------------------------------------------

void FadeImage::Fade(float from, float to) {
    TweenHelper::ReplaceSequence(this, _seq);
    Ref<CanvasGroup> group = Get<CanvasGroup>();
    group->SetAlpha(from);
    _seq.Append(FadeTo(group, to, 0.5f));
}

}  // namespace Zadodir
