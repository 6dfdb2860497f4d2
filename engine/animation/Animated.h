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

    void StartAnimating();  // from the next turn of its kind on
    void StopAnimating();

private:
    friend class Animations;
    Kind _kind;
    bool _held = false;
    size_t _place = 0;  // in its list, counted from 1
};

class Animations : public Service<Animations> {
public:
    void Step();

private:
    friend class Animated;
    std::array<std::vector<Animated*>, 3> _lists;  // gaps are closed after each step
};

}  // namespace Engine
