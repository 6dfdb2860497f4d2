// What flashes as a reward comes out, and as it lands in the HUD: a skeletal animation that is there only while it
// plays.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class UiSkeletonWrapper;

class BaseRewardEffect : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;  // not said: the first one below, if there is any
    std::string AnimationName;

    virtual void Play();
    void Hide();

    static void Describe(Engine::Fields<BaseRewardEffect>& f);

    void Created() override;

protected:
    virtual void OnCompleteAnimation() { Hide(); }
};

// On a reward's view: it fades in and out.
class RewardEffect final : public BaseRewardEffect {
public:
    void Play() override;

    void Destroyed() override;

protected:
    void OnCompleteAnimation() override;

private:
    void FadeTo(float alpha);

    Engine::Tween _fade;
};

// On a place in the HUD, which also hops.
class UiRewardCollectEffect final : public BaseRewardEffect {
public:
    Engine::Ref<Engine::Object> UiRoot;  // what hops; its own object, unless another is given
    float PunchDuration = 0.1f;
    bool PlayPunchPosition = true, PlayPunchScale = false;
    Engine::Vec2 PunchDirection{0, 3};
    int32_t PunchVibrato = 1, ScalePunchVibrato = 5;
    float ScalePunchOffset = 0.1f;

    void Play() override;
    // Ends the animation early, for this time; below 0 it plays to its end.
    void SetupDuration(float duration) { _duration = duration < 0 ? -1 : duration; }

    static void Describe(Engine::Fields<UiRewardCollectEffect>& f);

    void Created() override;
    void Step() override;
    void Destroyed() override;

protected:
    void OnCompleteAnimation() override;

private:
    Engine::Sequence _sequence;
    float _duration = -1;
    bool _isPlaying = false;
};

}  // namespace Zadodir
