// Lets a tester tap at the mouse pointer with keys: T taps, and Y holds.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Zadodir {

class ClickSimulator final : public Engine::Component {
public:
    static constexpr float LongTapTime = 1.5f;  // seconds for which Y holds
    static constexpr int Finger = 9;  // not the mouse's id, as moving the mouse would move this finger, too

    static ClickSimulator& Instance();

    void ClickOnCursor();
    void ClickOnScreenPos(Engine::Vec2 position);
    Engine::Task LongTap(Engine::Vec2 position, float tapTime);

    static void Describe(Engine::Fields<ClickSimulator>&) {}

    void Created() override;
    void Step() override;

private:
    static inline Engine::Ref<ClickSimulator> _instance;
};

}  // namespace Zadodir
