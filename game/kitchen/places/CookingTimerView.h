// The timer over a cooking place: an animation whose speed is fitted to the time that it shows.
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
    float ParticlesTargetDuration = 0;  // the timer's length for which the effect was made
    float StartsAt = 0;                 // when the effect starts, as a fraction of the timer's length
    static void Describe(Engine::Fields<CookingTimerParticleInfo>& f);
};

// Particle effects of the timer.
class CookingTimerParticles final : public Engine::Component {
public:
    std::vector<CookingTimerParticleInfo> ParticleInfos;

    void StartParticles(float interval);

    static void Describe(Engine::Fields<CookingTimerParticles>& f);
    void Created() override;
    void Disabled() override;

private:
    std::vector<float> _durationDeltas;  // each effect's own duration minus its ParticlesTargetDuration
    Engine::OwnedSequence _later;        // starts the delayed effects
    KitchenMotion _motion;
};

class CookingTimerView final : public PoolItemBase<CookingTimerView> {
public:
    TimerType Type = TimerType::Regular;
    Engine::Ref<CookingTimerParticles> TimerParticles;
    float TimerEndTime = 1;  // the second of the animation at which the time is up

    Engine::Ref<BaseAnimationWrapper> Animation() const { return _animation; }
    void InitAnimation();  // lets the next TryStartTimerAnimation start the animation
    void TryStartTimerAnimation(const TimerState& state);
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
