// Knows all effects of the room, starts those that wait, and says when everything has come to rest.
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
    void DeInit() override;

    void TryAddEffect(Engine::Ref<BaseImprovementEffect> effect);
    void RemoveEndedEffects();  // what waited for one that is gone goes on

    ImprovementEffectStatus GetEffectsStatus() const;  // of the one that comes first in the waves
    bool IsAnyEffectActive() const { return GetEffectsStatus() != ImprovementEffectStatus::Stopped; }
    Engine::Promise<> GetCompleteEffectsPromise();  // resolved at once when nothing plays or waits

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
