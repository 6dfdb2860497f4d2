// Small animations of objects: hopping, growing, turning, flaring and fading.
#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

// `Play` makes TargetPivot hop, and starts the OtherEffects, too.
class ItemPunchEffect : public Engine::Component {
public:
    float Duration = 0.6f;
    Engine::Ref<Engine::Object> TargetPivot;
    std::vector<Engine::Ref<ItemPunchEffect>> OtherEffects;

    void Play();

    static void Describe(Engine::Fields<ItemPunchEffect>& f);

    void Started() override { SetUp(); }

private:
    void SetUp();  // remembers TargetPivot's Y position and Y scale at rest

    float _defaultYPosition = 0, _defaultYScale = 1;
    bool _isSetup = false;
    Engine::OwnedSequence _seq;
};

// Lets its object grow to its size, slightly overshooting, whenever it is shown.
class PopUpEffect : public Engine::Component {
public:
    void Enabled() override;
    void Disabled() override;

private:
    Engine::Vec3 _size{1, 1, 1};  // the scale at rest
    Engine::OwnedTween _growth;
};

class ConstantRotation : public Engine::Component {
public:
    Engine::Vec2 Speed{10, 20};  // the range of random speeds, in degrees per second
    bool RandomizeInitRotation = false;

    static void Describe(Engine::Fields<ConstantRotation>& f);

    void Started() override;

private:
    Engine::OwnedSequence _seq;
};

// Plays its skeleton's animation at intervals.
class FlareAnimationView : public Engine::Component {
public:
    Engine::Ref<SceneSkeletonWrapper> Animation;
    float TimeBetweenFlares = 4;  // seconds from one start to the next

    static void Describe(Engine::Fields<FlareAnimationView>& f);

    void Started() override;

private:
    void Flare() { Animation->RewindToStartFrame(0); }

    Engine::OwnedSequence _flareSequence;
};

class FadeImage : public Engine::Component {
public:
    void Show() { Fade(0, 1); }
    void Hide() { Fade(1, 0); }

private:
    void Fade(float from, float to);

    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
