// Small movements that widgets make by themselves. Each ends with its object.
#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

// An item hops up and squashes as it lands, together with others if wanted.
class ItemPunchEffect : public Engine::Component {
public:
    float Duration = 0.6f;
    Engine::Ref<Engine::Object> TargetPivot;  // what moves
    std::vector<Engine::Ref<ItemPunchEffect>> OtherEffects;

    void Play();

    static void Describe(Engine::Fields<ItemPunchEffect>& f);

    void Started() override { SetUp(); }
    void Destroyed() override;

private:
    void SetUp();  // once: where it rests

    float _defaultYPosition = 0, _defaultYScale = 1;
    bool _isSetup = false;
    Engine::Sequence _seq;
};

// Grows to its size with a small overshoot whenever it is shown.
class PopUpEffect : public Engine::Component {
public:
    void Enabled() override;
    void Disabled() override;

private:
    Engine::Vec3 _size{1, 1, 1};  // at rest
    Engine::Tween _growth;
};

// Turns for ever.
class ConstantRotation : public Engine::Component {
public:
    Engine::Vec2 Speed{10, 20};  // the slowest and the fastest, in degrees a second
    bool RandomizeInitRotation = false;

    static void Describe(Engine::Fields<ConstantRotation>& f);

    void Started() override;
    void Destroyed() override;

private:
    Engine::Sequence _seq;
};

// Plays its skeleton's animation now and then.
class FlareAnimationView : public Engine::Component {
public:
    Engine::Ref<SceneSkeletonWrapper> Animation;
    float TimeBetweenFlares = 4;  // from start to start

    static void Describe(Engine::Fields<FlareAnimationView>& f);

    void Started() override;
    void Destroyed() override;

private:
    void Flare() { Animation->RewindToStartFrame(0); }

    Engine::Sequence _flareSequence;
};

// Fades its object's group in and out.
class FadeImage : public Engine::Component {
public:
    void Show() { Fade(0, 1); }
    void Hide() { Fade(1, 0); }

    void Destroyed() override;

private:
    void Fade(float from, float to);

    Engine::Sequence _seq;
};

}  // namespace Zadodir
