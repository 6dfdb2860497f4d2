// The timer that is drawn over a place while it cooks: an animation that reaches its end mark when the time is up.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/Pool.h"
#include "game/core/time/CallbackTimer.h"
#include "game/core/time/KitchenMotion.h"

namespace Engine {
class ParticleEffect;
}

namespace Zadodir {

class BaseAnimationWrapper;

struct CookingTimerParticleInfo {
    Engine::Ref<Engine::ParticleEffect> Particle;
    bool HaveDynamicDuration = false;
    float ParticlesTargetDuration = 0;  // of the cooking for which the effect was made
    float StartsAt = 0;                 // as a share of the cooking
    static void Describe(Engine::Fields<CookingTimerParticleInfo>& f);
};

// Effects that last as long as the cooking does.
class CookingTimerParticles final : public Engine::Component {
public:
    std::vector<CookingTimerParticleInfo> ParticleInfos;

    void StartParticles(float interval);

    static void Describe(Engine::Fields<CookingTimerParticles>& f);
    void Created() override;
    void Disabled() override;

private:
    std::vector<float> _durationDeltas;  // how much longer than the cooking each one lasts
    Engine::Sequence _later;             // begins what doesn't start at once
    KitchenMotion _motion;
};

class CookingTimerView final : public PoolItemBase<CookingTimerView> {
public:
    TimerType Type = TimerType::Regular;
    Engine::Ref<CookingTimerParticles> TimerParticles;  // optional
    float TimerEndTime = 1;  // the end mark; what follows plays when cooking is done

    Engine::Ref<BaseAnimationWrapper> Animation() const { return _animation; }
    void InitAnimation();                                  // the next call of this starts it
    void TryStartTimerAnimation(const TimerState& state);  // fitted to the time that it has
    float CalculateRateScale(float time) const { return TimerEndTime / time; }

    static void Describe(Engine::Fields<CookingTimerView>& f);
    void Created() override;

private:
    void OnLevelFinished();

    Engine::Ref<BaseAnimationWrapper> _animation;
    std::string _animName;
    bool _init = false;
    KitchenMotion _motion;
};

}  // namespace Zadodir
