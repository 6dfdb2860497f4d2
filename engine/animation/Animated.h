// A component that moves by itself in every frame, after the tweens: skeletons, then frame animations, then particles.
#pragma once

#include <array>
#include <vector>

#include "engine/core/Service.h"

namespace Engine {

class Animations;

class Animated {
public:
    enum class Kind { Skeleton, Frames, Particles };

    virtual void Animate(float seconds) = 0;

    // While held, the animation stands still, whatever its own speed is.
    void SetHeld(bool held) { _held = held; }

protected:
    explicit Animated(Kind kind) : _kind(kind) {}
    Animated(const Animated&) = delete;
    virtual ~Animated();

    void StartAnimating();  // takes effect when animations of this Kind are next stepped
    void StopAnimating();

private:
    friend class Animations;
    Kind _kind;
    bool _held = false;
    size_t _place = 0;  // position in the list of this Kind, counted from 1
};

class Animations : public Service<Animations> {
public:
    void Step();

private:
    friend class Animated;
    std::array<std::vector<Animated*>, 3> _lists;  // one for each Kind; gaps are closed after each step
};

}  // namespace Engine
