/*
 * Turns combo events into a number, a fire, a time bar and the size of the whole view. `Created`
 * subscribes, `Started` puts the view into its empty state, and from then on `OnStepChanged`
 * stores the new step and updates all four. They read `_currentStep`, where a negative value means
 * that no combo runs, so it must be set before `PlayText`, `UpdateFire` or `UpdateScale` is
 * called.
 */
#include "game/kitchen/hud/ComboView.h"

#include "engine/core/Text.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/ComboManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;
using Tarvik::EventManager;

void ComboView::Describe(Fields<ComboView>& f) {
    PARTS(f, CooldownBar, StepText, ComboText, Fire);
}

void ComboView::Created() {
    EventManager::Subscribe<Combo_StepChanged>(this, &ComboView::OnStepChanged);
    EventManager::Subscribe<OnPauseChanged>(this, &ComboView::OnPause);
    EventManager::Subscribe<LevelFinished>(this, &ComboView::OnLevelFinished);
}

void ComboView::Init(CommonKitchenStarter&) {
    auto combo = ComboManager::Instance();
    // Without a ComboManager the view stays active; only a manager that reports a locked combo
    // hides it.
    if (combo && !combo->IsUnlocked()) Owner().SetActive(false);
}

void ComboView::Started() {
    SetupBar(0, 1);
    CooldownBar->RewindToStartFrame();
    CooldownBar->SetupPause(true);
    StepText->SetupText(_currentStep + 1);
    UpdateFire();
    UpdateScale(true);
}

void ComboView::OnStepChanged(const Combo_StepChanged& e) {
    // The previous sequence may not have reached its halfway call yet. Showing the old number
    // first means that PlayText animates from step 1 to 2, say, and not from a number that is two
    // steps behind.
    if (_currentStep >= 0) ShowStep();
    // PlayText changes the number halfway, but the first number of a combo appears at once.
    if (std::exchange(_currentStep, e.Step) < 0) ShowStep();
    PlayText();
    UpdateFire();
    UpdateScale(false);
    // When a combo ends, the bar keeps its last animation while the view shrinks.
    if (e.Step >= 0) SetupBar(e.Step, e.Cooldown);
}

// Hides the combo without waiting for its timer, which a window may pause.
void ComboView::OnLevelFinished() {
    _currentStep = -1;
    UpdateFire();
    UpdateScale(false);
}

// ---- The time that is left

void ComboView::SetupBar(int step, float cooldown) {
    CooldownBar->SetupPause(false);
    // At this scale an animation of one second takes `cooldown` seconds: 1 / 4 for a cooldown of
    // 4. A cooldown of 0 or less would give no usable scale, so normal speed is used.
    CooldownBar->SetupTimeScale(cooldown > 0 ? 1 / cooldown : 1);
    CooldownBar->SetupAnimation(Format(CooldownBarAnimFormat, Clamp(step + 1, 0, 5)), false);
    auto pause = PauseController::Instance();
    // A step can change during a pause, so the pause is applied again once the new animation is
    // set.
    CooldownBar->SetupPause(pause && pause->IsPaused());
}

void ComboView::OnPause(const OnPauseChanged& e) {
    CooldownBar->SetupPause(e.IsPaused);
}

// ---- The step

void ComboView::ShowStep() {
    StepText->SetupText(_currentStep + 1);
}

void ComboView::PlayText() {
    // The sequence is built once and kept by AutoKill(false), so later steps restart it. That
    // works because its call reads `_currentStep` when it runs, 4 beats or 0.6 seconds after the
    // start.
    if (_textSequence.IsAlive()) return _textSequence.Restart();
    constexpr float Beat = 0.15f;
    Ref<Object> number = &StepText->Owner(), word = &ComboText->Owner();
    _textSequence = TweenHelper::CreateSequence(this)
                        .Append(ScaleTo(number, 0.95f, Beat))
                        .Append(ScaleTo(number, 1.05f, Beat))
                        .Append(ScaleTo(number, 0.6f, Beat))
                        .Join(TurnTo(number, 30, Beat))
                        .Append(ScaleTo(number, 1.2f, Beat))
                        .Join(TurnTo(number, -10, Beat))
                        .Call({this,
                               [this] {
                                   ShowStep();
                                   EventManager::Fire(Combo_StepView{_currentStep});
                               }})
                        .Append(ScaleXTo(word, 0.85f, Beat))
                        .Join(ScaleTo(number, 1, Beat))
                        .Join(TurnTo(number, 0, Beat))
                        .Append(ScaleXTo(word, 1.05f, Beat))
                        .Append(ScaleXTo(word, 1, Beat))
                        .AutoKill(false);
}

void ComboView::UpdateFire() {
    static constexpr float ShapeScales[] = {0.5f, 1, 1.5f, 2, 3};
    Fire->Owner().SetActive(_currentStep >= 0);
    // Step 0 gives a width of 0.5, and step 4 and above give 3. The clamp also keeps the index
    // valid when the step is -1.
    Fire->SetShapeScale({ShapeScales[Clamp(_currentStep, 0, 4)], 1});
}

void ComboView::UpdateScale(bool force) {
    const float scale = _currentStep >= 0 ? 1 : 0;
    // A tween that still runs would go on changing the scale against the new value.
    _scale.Kill();
    if (force)
        Owner().SetLocalScale({scale, scale, 1});
    else
        _scale = ScaleTo(&Owner(), scale, 0.2f);
}

}  // namespace Zadodir
