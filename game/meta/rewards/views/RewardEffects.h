// Flashes that play when a reward appears or flies away, and at the place where it arrives.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class UiSkeletonWrapper;

class BaseRewardEffect : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;  // default: the first animation on this object or below it
    std::string AnimationName;

    virtual void Play();
    void Hide();

    static void Describe(Engine::Fields<BaseRewardEffect>& f);

    void Created() override;

protected:
    virtual void OnCompleteAnimation() { Hide(); }
};

// A flash in a reward's view. After its animation, the flash fades out.
class RewardEffect final : public BaseRewardEffect {
public:
    void Play() override;

protected:
    void OnCompleteAnimation() override;

private:
    void FadeTo(float alpha);

    Engine::OwnedTween _fade;
};

// A flash at a place where flying rewards arrive, such as a counter in the HUD.
class UiRewardCollectEffect final : public BaseRewardEffect {
public:
    Engine::Ref<Engine::Object> UiRoot;  // the object to punch; default: the effect's own
    float PunchDuration = 0.1f;
    bool PlayPunchPosition = true, PlayPunchScale = false;
    Engine::Vec2 PunchDirection{0, 3};
    int32_t PunchVibrato = 1, ScalePunchVibrato = 5;
    float ScalePunchOffset = 0.1f;

    void Play() override;
    // Ends the animation after `duration` seconds, even if it is running already. Below 0: plays all of it.
    void SetupDuration(float duration) { _duration = duration < 0 ? -1 : duration; }

    static void Describe(Engine::Fields<UiRewardCollectEffect>& f);

    void Created() override;
    void Step() override;

protected:
    void OnCompleteAnimation() override;

private:
    Engine::OwnedSequence _sequence;
    float _duration = -1;
    bool _isPlaying = false;
};

}  // namespace Zadodir
