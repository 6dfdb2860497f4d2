// Taps at the mouse by key: T is a tap and Y a long one, for somebody with a mouse whose other hand is free.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Zadodir {

class ClickSimulator final : public Engine::Component {
public:
    static constexpr float LongTapTime = 1.5f;  // seconds
    static constexpr int Finger = 9;            // its own, which the mouse doesn't move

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
