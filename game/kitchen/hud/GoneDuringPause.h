// Components that hide their object while the game is paused, or some seconds after the object appeared.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

struct OnPauseChanged;

// Hides large texts during a pause: the HUD isn't blurred, so they would stay sharp beside a window.
class GoneDuringPause final : public Engine::Component {
public:
    void Started() override;

private:
    void OnPause(const OnPauseChanged& e);
    void OnCleared();
};

// Hides an explanation after some seconds, so that it doesn't stay in the way.
class GoneOnceRead final : public Engine::Component {
public:
    float Seconds = 3;

    void Enabled() override { _left = Seconds; }
    void Step() override;
    static void Describe(Engine::Fields<GoneOnceRead>& f);

private:
    float _left = 0;
};

}  // namespace Zadodir
