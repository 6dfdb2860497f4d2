// Effects that play in the room when an item is set up or changes its look. Some start at once, `Delayed`
// ones after these, and `DelayedParticles` last.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/room/RoomStarter.h"

namespace Engine {
class ParticleEffect;
}

namespace Zadodir {

class SceneSkeletonWrapper;
struct Improvement_SetupImprovement;
struct ImprovementChanged;

NAMED_ENUM(ImprovementEffectStatus, Playing = 0, Delayed = 1, DelayedParticles = 2, Stopped = 3)
NAMED_ENUM(ImprovementEffectPlayingType, BeforeImprovement = 0, AfterImprovement = 1)

class BaseImprovementEffect : public BaseRoomComponent {
public:
    ImprovementEffectStatus Status() const { return _status; }

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    virtual ImprovementEffectStatus DelayedStatus() const { return ImprovementEffectStatus::Delayed; }
    virtual void DelayEffectStart() { _status = DelayedStatus(); }
    void StartDelayedEffect(ImprovementEffectStatus status) {
        if (_status == status) StartEffect();
    }
    virtual void StartEffect() { _status = ImprovementEffectStatus::Playing; }
    virtual void StopEffect();  // also fires `ImprovementEffectStopped`

    void Destroyed() override;

private:
    ImprovementEffectStatus _status = ImprovementEffectStatus::Stopped;
};

// An effect that plays when a look of the item `Improvement` is saved. It can be anywhere in the room.
class BaseRoomImprovementEffect : public BaseImprovementEffect {
public:
    std::string Improvement;
    bool AllVariants = false;  // true: every variant starts the effect; false: only `Variant`
    std::string Variant;

    static void Describe(Engine::Fields<BaseRoomImprovementEffect>& f);

    void Created() override;

protected:
    virtual void OnImprovementChanged() = 0;

private:
    void OnSetup(const Improvement_SetupImprovement& e);
    void OnChanged(const ImprovementChanged& e);
};

// An effect below a `RoomItemController` that plays before or after the item's look changes.
class BaseRoomItemImprovementEffect : public BaseImprovementEffect {
public:
    ImprovementEffectPlayingType PlayingType = ImprovementEffectPlayingType::BeforeImprovement;
    // If `Improvement_SetupImprovement` has `IsSave`, the new look appears when the `BeforeImprovement`
    // effect with the highest priority ends.
    int32_t Priority = 0;
    std::string Variant;
    Tarvik::EventBus<Engine::Ref<BaseRoomItemImprovementEffect>> OnComplete;

    void Play(const std::string& variant, bool force);  // rewinds the effect if `variant` isn't `Variant`
    virtual void PlayEffect(bool /*force*/) { StartEffect(); }
    virtual void RewindToStart() = 0;

    static void Describe(Engine::Fields<BaseRoomItemImprovementEffect>& f);
};

// Particles and a sound for an item that has changed.
class ImprovementEffect final : public BaseRoomImprovementEffect {
public:
    Engine::Ref<Engine::ParticleEffect> Effect;
    SoundId Sound{"Thing_Arrives"};

    ImprovementEffectStatus DelayedStatus() const override {
        return ImprovementEffectStatus::DelayedParticles;
    }
    void StartEffect() override;
    void Started() override;
    void Step() override;

    static void Describe(Engine::Fields<ImprovementEffect>& f);

protected:
    void OnImprovementChanged() override;

private:
    bool _isComplete = true;
};

// A skeleton that plays once. `HideTransforms` are hidden in the meantime.
class ImprovementAnimation final : public BaseRoomImprovementEffect {
public:
    Engine::Ref<SceneSkeletonWrapper> Animation;
    std::string AnimationName;
    std::vector<Engine::Ref<Engine::Object>> HideTransforms;

    void StartEffect() override;
    void StopEffect() override;
    void Started() override;

    static void Describe(Engine::Fields<ImprovementAnimation>& f);

protected:
    void OnImprovementChanged() override { StartEffect(); }

private:
    void ShowOthers(bool show);
};

}  // namespace Zadodir
