// Knows the effects of a room, starts the delayed ones, and tells when all have ended.
#pragma once

#include "engine/time/Promise.h"
#include "engine/time/Task.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

class ImprovementEffectsManager final : public SceneManager<ImprovementEffectsManager> {
public:
    ImprovementEffectsManager();

    void TryAddEffect(Engine::Ref<BaseImprovementEffect> effect);
    void RemoveEndedEffects();  // removes destroyed effects, so that nothing waits for them any longer

    ImprovementEffectStatus GetEffectsStatus() const;
    bool IsAnyEffectActive() const { return GetEffectsStatus() != ImprovementEffectStatus::Stopped; }
    Engine::Promise<> GetCompleteEffectsPromise();  // resolved at once if no effect plays or waits

private:
    void OnEffectStopped() { UpdateEffects(); }
    void OnImprovementChanged();
    Engine::Task UpdateNextFrame();
    void UpdateEffects();
    void TellAll();

    std::vector<Engine::Ref<BaseImprovementEffect>> _allEffects;
    std::vector<Engine::Promise<>> _completeEffectsPromises;
    bool _isUpdatePending = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
