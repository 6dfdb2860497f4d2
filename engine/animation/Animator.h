// Plays the states of an AnimatorData on its object and those below it.
//
//     + Animator data=chest state=closed
#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/AnimatorData.h"
#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Engine {

class Animator final : public Component, public Animated {
public:
    Animator() : Animated(Kind::Frames) {}

    // `from` is a share of the state's length, from 0 to 1. An unknown state is logged as an error, and the
    // current one goes on.
    void Play(std::string_view state, float from = 0);
    void Stop();  // the objects keep their pose, and State() is empty
    const std::string& State() const;
    float Progress() const;

    // One step by hand, which also works while the animator is switched off.
    void Advance(float seconds) { Animate(seconds); }

    static void Describe(Fields<Animator>& f);

    void Created() override;
    void Enabled() override { StartAnimating(); }
    void Disabled() override { StopAnimating(); }

private:
    // An object as it was before the animator first changed it.
    struct Part {
        std::string Path;
        Ref<Object> Target;
        Vec3 Position, Scale;
        float Turn = 0;
        Color Tint;
        float Alpha = 1;
    };

    void Animate(float seconds) override;
    Part& PartAt(const std::string& path);
    void Apply(const AnimatorData::Track& track, Part& part);

    std::shared_ptr<const AnimatorData> _data;
    std::string _first;
    const AnimatorData::State* _state = nullptr;
    float _time = 0;
    bool _settled = false;  // the state is at its end, and its last pose is shown
    std::vector<Part> _parts;
};

}  // namespace Engine
