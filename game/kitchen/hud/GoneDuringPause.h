// What stands over the kitchen only for a while.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

struct OnPauseChanged;

// Large letters would stay sharp beside a window, as the HUD isn't blurred.
class GoneDuringPause final : public Engine::Component {
public:
    void Started() override;

private:
    void OnPause(const OnPauseChanged& e);
    void OnCleared();
};

// An explanation that nobody closes would hide what a guest wants.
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
