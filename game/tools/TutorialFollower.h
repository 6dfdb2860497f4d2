// Plays tutorials as somebody who does what they show: taps in the holes in turn, or anywhere when there is none.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TutorialFollower final : public Engine::Component {
public:
    static constexpr float Pause = 0.7f;  // seconds between two taps

    bool IsStubborn = false;  // taps all over the screen, but never where it should

    static TutorialFollower& Start();  // for as long as the game runs

    void Step() override;

private:
    float _wait = Pause;
    int _taps = 0;
    bool _isPressing = false;
};

}  // namespace Zadodir
