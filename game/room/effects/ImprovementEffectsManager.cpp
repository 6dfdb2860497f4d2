/*
 * Runs the effects of a room in waves. When an effect stops, or one frame after an improvement has
 * changed, `UpdateEffects` looks at the lowest status among them: `Playing` means waiting, a
 * delayed status starts the effects that have it, and `Stopped` resolves the promises.
 */
#include "game/room/effects/ImprovementEffectsManager.h"

#include "framework/utils/Collections.h"
#include "game/messages/RoomEvents.h"

namespace Zadodir {

using Tarvik::AddOnce;

using enum ImprovementEffectStatus;
using Effect = Engine::Ref<BaseImprovementEffect>;

ImprovementEffectsManager::ImprovementEffectsManager() {
    _subscriptions.When<ImprovementEffectStopped>(this, &ImprovementEffectsManager::OnEffectStopped);
    _subscriptions.When<ImprovementChanged>(this, &ImprovementEffectsManager::OnImprovementChanged);
}

void ImprovementEffectsManager::TryAddEffect(Effect effect) {
    if (effect) AddOnce(_allEffects, effect);
}
void ImprovementEffectsManager::RemoveEndedEffects() {
    if (std::erase_if(_allEffects, [](const Effect& effect) { return !effect; }) > 0) UpdateEffects();
}

// Relies on the order of the enum, from `Playing` 0 to `Stopped` 3. Statuses 3, 2 and 1 give 1, so
// `Delayed` effects go before `DelayedParticles`. With no effects the result is `Stopped`.
ImprovementEffectStatus ImprovementEffectsManager::GetEffectsStatus() const {
    ImprovementEffectStatus status = Stopped;
    for (const Effect& effect : _allEffects)
        if (effect) status = std::min(status, effect->Status());
    return status;
}

Engine::Promise<> ImprovementEffectsManager::GetCompleteEffectsPromise() {
    Engine::Promise<> promise;
    _completeEffectsPromises.push_back(promise);
    if (!IsAnyEffectActive()) TellAll();
    return promise;
}
void ImprovementEffectsManager::TellAll() {
    // The list is emptied first, so a callback that asks for a new promise doesn't change the
    // vector being walked.
    for (const Engine::Promise<>& promise : std::exchange(_completeEffectsPromises, {})) promise.Resolve();
}

void ImprovementEffectsManager::OnImprovementChanged() {
    // Several changes within one frame share a single update.
    if (std::exchange(_isUpdatePending, true)) return;
    Engine::Tasks::Current().Start(this, UpdateNextFrame());
}
Engine::Task ImprovementEffectsManager::UpdateNextFrame() {
    // The wait lets the effects react to the same event and set their statuses before these are
    // read.
    co_await Engine::NextFrame();
    _isUpdatePending = false;
    UpdateEffects();
}

void ImprovementEffectsManager::UpdateEffects() {
    const ImprovementEffectStatus status = GetEffectsStatus();
    if (status == Stopped) return TellAll();
    if (status == Playing) return;
    // A copy is walked because a started effect may change `_allEffects`.
    for (const Effect& effect : std::vector(_allEffects))
        if (effect) effect->StartDelayedEffect(status);
}

}  // namespace Zadodir
