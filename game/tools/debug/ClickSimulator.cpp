/*
 * Sends presses and releases of a simulated finger to the input at the place of pointer 0. One
 * component survives scene loads and serves as the shared instance, which Instance finds or
 * creates on demand. Step reads the keys and either taps at once or starts a task that keeps the
 * finger down for a while.
 */
#include "game/tools/debug/ClickSimulator.h"

#include "engine/input/Input.h"
#include "engine/object/Scene.h"

namespace Zadodir {

using Engine::Input;

ClickSimulator& ClickSimulator::Instance() {
    if (!_instance) _instance = Engine::Scenes::Current().Get<ClickSimulator>();
    if (!_instance) _instance = &Engine::Object::Create("[Debug]ClickSimulator")->Add<ClickSimulator>();
    return *_instance;
}

void ClickSimulator::Created() {
    _instance = this;
    Owner().SurviveSceneLoads();
}

void ClickSimulator::Step() {
    Input& input = Input::Current();
    if (input.CurrentWriter()) return;  // the player is writing in a text field
    if (input.IsKeyReleased(Engine::Key::T)) ClickOnCursor();
    // The position is passed by value, so the finger stays where the hold began even if the
    // pointer moves meanwhile.
    if (input.IsKeyReleased(Engine::Key::Y)) Run(LongTap(input.PointerAt(0).Position, LongTapTime));
}

void ClickSimulator::ClickOnCursor() {
    ClickOnScreenPos(Input::Current().PointerAt(0).Position);
}
void ClickSimulator::ClickOnScreenPos(Engine::Vec2 position) {
    Input::Current().Press(position, Finger);
    Input::Current().Release(Finger);
}

Engine::Task ClickSimulator::LongTap(Engine::Vec2 position, float tapTime) {
    Input::Current().Press(position, Finger);
    co_await Engine::Seconds(tapTime);
    Input::Current().Release(Finger);
}

}  // namespace Zadodir
