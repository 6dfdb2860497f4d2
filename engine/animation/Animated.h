// Base of Skeleton, Animator and ParticleEffect. Each frame animates them in this order, after the tweens.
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
    size_t _place = 0;  // index in the list of this Kind, plus 1; 0: not in the list
};

class Animations : public Service<Animations> {
public:
    void Step();

private:
    friend class Animated;
    std::array<std::vector<Animated*>, 3> _lists;  // one for each Kind; nullptr where an animation stopped
};

}  // namespace Engine
