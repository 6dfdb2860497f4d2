#include "game/kitchen/places/CookingTimerView.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Inactive;

void CookingTimerView::Describe(Engine::Fields<CookingTimerView>& f) {
    f.Value("type", &CookingTimerView::Type);
    f.Value("animation", &CookingTimerView::_animation);
    f.Value("animation_name", &CookingTimerView::_animName);
    f.Value("particles", &CookingTimerView::TimerParticles);
    f.Value("end_time", &CookingTimerView::TimerEndTime);
}

void CookingTimerView::Created() {
    if (!_animation) _animation = Owner().GetBelow<BaseAnimationWrapper>(Inactive::Include);
    if (!TimerParticles) TimerParticles = Owner().GetBelow<CookingTimerParticles>(Inactive::Include);
    if (_animation) _motion.Hold(_animation->Animation());
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &CookingTimerView::OnLevelFinished);
}

void CookingTimerView::InitAnimation() {
    _init = true;
    if (!_animName.empty() || !_animation || !_animation->PlaybackState()) return;
    if (auto played = _animation->PlaybackState()->Current()) _animName = played->Name();
}

void CookingTimerView::TryStartTimerAnimation(const TimerState& state) {
    if (!_init || state.Interval <= 0) return;
    _init = false;
    if (_animation) {
        _animation->ClearTracks();
        _animation->Initialize(true);
        _animation->SetupAnimation(_animName, false);
        _animation->SetupTimeScale(CalculateRateScale(state.Interval));
    }
    if (TimerParticles) TimerParticles->StartParticles(state.Interval);
}

void CookingTimerView::OnLevelFinished() {
    if (Owner().IsActive()) ScaleTo(&Owner(), 0, 0.65f);
}

// ---- Particles

void CookingTimerParticleInfo::Describe(Engine::Fields<CookingTimerParticleInfo>& f) {
    f.Value("effect", &CookingTimerParticleInfo::Particle);
    f.Value("lasts", &CookingTimerParticleInfo::HaveDynamicDuration);
    f.Value("made_for", &CookingTimerParticleInfo::ParticlesTargetDuration);
    f.Value("starts_at", &CookingTimerParticleInfo::StartsAt);
}
void CookingTimerParticles::Describe(Engine::Fields<CookingTimerParticles>& f) {
    f.List("effects", &CookingTimerParticles::ParticleInfos);
}

void CookingTimerParticles::Created() {
    for (const CookingTimerParticleInfo& info : ParticleInfos)
        _durationDeltas.push_back(info.Particle ? info.Particle->Duration() - info.ParticlesTargetDuration
                                                : 0);
    _motion.HoldBelow(Owner());
}

void CookingTimerParticles::StartParticles(float interval) {
    _later = TweenHelper::CreateSequence(this);
    for (size_t i = 0; i < ParticleInfos.size(); ++i) {
        const CookingTimerParticleInfo& info = ParticleInfos[i];
        if (!info.Particle) continue;
        info.Particle->Stop();
        const float wait = interval * info.StartsAt;
        if (info.HaveDynamicDuration)
            info.Particle->SetDuration(std::max(0.01f, _durationDeltas[i] + interval - wait));
        if (wait > 0)
            _later.CallAt(wait, {this, [effect = info.Particle] { effect->Play(); }});
        else
            info.Particle->Play();
    }
    _motion.Hold(_later);
}

void CookingTimerParticles::Disabled() {
    _later.Kill();
}

}  // namespace Zadodir
