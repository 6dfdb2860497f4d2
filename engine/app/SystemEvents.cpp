/*
 * Empties SDL's event queue before each frame and turns the events into calls of Input, Runtime
 * and Device. Read drives it: Handle picks the receiver by the event's type, and once the queue is
 * empty, KeepScreenBright and FollowWriter act on the state that the events have left. Positions
 * of mouse and fingers are converted to pixels from the lower left corner on the way. Between
 * frames, _fingers remembers which touch has which index, and _keyboardIsOpen what was last asked
 * of the keyboard.
 */
#include "engine/app/SystemEvents.h"

#include <SDL2/SDL.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"

namespace Engine {

// Converts points of the window, which count from its upper left corner, to pixels of the screen, which count
// from the lower left one.
static Vec2 PixelOf(uint32_t windowId, int32_t x, int32_t y) {
    // A window's size in points may differ from the screen's in pixels. With a window of 800 by
    // 600 and a screen of 1600 by 1200, the point (100, 50) becomes (200, 1100).
    Vec2 pixels{static_cast<float>(Screen::Current().Width()),
                static_cast<float>(Screen::Current().Height())};
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    // The size stays 0 when SDL knows no window with this id; a scale of 1 then avoids a division
    // by zero.
    Vec2 scale = width > 0 && height > 0
                     ? Vec2{pixels.X / static_cast<float>(width), pixels.Y / static_cast<float>(height)}
                     : Vec2{1, 1};
    return {static_cast<float>(x) * scale.X, pixels.Y - static_cast<float>(y) * scale.Y};
}

// Goes by the key's meaning in the current layout, not by its place on the keyboard. Keys without
// a case aren't dropped but reach Input as Key::Other.
static Key KeyOf(const SDL_KeyboardEvent& event) {
    switch (event.keysym.sym) {
        // Escape stands in for a phone's back key, so both take the same way through Input.
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Erase;
        case SDLK_DELETE:
            return Key::EraseNext;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_LCTRL:
        case SDLK_RCTRL:
            return Key::Control;
        case SDLK_t:
            return Key::T;
        case SDLK_y:
            return Key::Y;
        case SDLK_F1:
            return Key::F1;
    }
    return Key::Other;
}

static void Paste(const SDL_KeyboardEvent& event) {
    // KMOD_GUI is the command key on a Mac, where pasting doesn't use Control.
    if (event.keysym.sym != SDLK_v || !(event.keysym.mod & (KMOD_CTRL | KMOD_GUI))) return;
    char* text = SDL_GetClipboardText();
    if (text) Input::Current().Write(text);
    // SDL allocates the text for the caller, so it has to be freed by SDL_free, which also takes
    // null.
    SDL_free(text);
}

// Gravity along the screen's axes: (0, 0, -1) for a phone that lies on its back. SDL reports the opposite
// direction, along the axes of the phone held upright.
static Vec3 PullOf(const float (&told)[6]) {
    // The axes are turned by a quarter, as the screen lies sideways on a phone, and the result is
    // in units of standard gravity. If the sensor tells gravity's full value on its first axis,
    // the pull is (0, -1, 0): straight down the screen.
    Vec3 pull = Vec3(told[1], -told[0], -told[2]) / SDL_STANDARD_GRAVITY;
    bool isLeft = Screen::Current().Orientation == ScreenOrientation::LandscapeLeft;
    // The other landscape orientation is half a turn away, which reverses X and Y but leaves the
    // axis through the screen alone.
    return isLeft ? pull : Vec3(-pull.X, -pull.Y, pull.Z);
}

static void ListenToTilt() {
    // Without sensors the game runs on and simply gets no SDL_SENSORUPDATE.
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return;
    // SDL sends updates only for sensors that are open. As accelerometers alone are opened, Handle
    // doesn't ask what kind of sensor an update comes from.
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) SDL_SensorOpen(i);
}

// Asks again in each frame, so the screen may dim as soon as the game is paused or loses the
// focus.
static void KeepScreenBright() {
    const Runtime& runtime = Runtime::Current();
    const bool isPlayed = runtime.IsFocused() && !runtime.IsPaused();
    isPlayed ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void SystemEvents::Read() {
    // The flag is set before the attempt, so a device on which it fails isn't asked again in every
    // frame.
    if (!std::exchange(_listensToTilt, true)) ListenToTilt();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Handle(event);
    // These two come after the loop because the events just handled may have changed the focus,
    // the pause or the current writer.
    KeepScreenBright();
    FollowWriter();
}

void SystemEvents::Await(int milliseconds) {
    // With null for the event, SDL leaves it in the queue, where the next Read finds it. The wait
    // ends early when one arrives.
    SDL_WaitEventTimeout(nullptr, milliseconds);
}

// Opens the system's keyboard while a writer awaits text, and stops the writing when the player has closed the keyboard.
void SystemEvents::FollowWriter() {
    Input& input = Input::Current();
    // Has to come before the writer is asked for: a keyboard that was opened here but is no longer
    // active was closed from outside, and the writing must end first, or it would still count as
    // wanted.
    if (_keyboardIsOpen && !SDL_IsTextInputActive()) input.StopWriting();
    const Ref<Writer> writer = input.CurrentWriter();
    // Acts only when the need for a keyboard begins or ends. If one writer follows another
    // directly, the keyboard stays open.
    if (_keyboardIsOpen == writer.IsAlive()) return;
    _keyboardIsOpen = writer.IsAlive();
    if (!writer) return SDL_StopTextInput();
    const Rect place = writer->WritingPlace();
    // SDL measures from the top down, so the rectangle starts at the writer's upper edge.
    const SDL_Rect rect{static_cast<int>(place.X), Screen::Current().Height() - static_cast<int>(place.Top()),
                        static_cast<int>(place.Width), static_cast<int>(place.Height)};
    // Set before the keyboard opens, so that the system already knows which place to keep in view.
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}

// Gives Input small, steady indices instead of the system's ids. With the ids 7 and 9 down,
// _fingers holds 8 and 10; when 7 is lifted, it holds 0 and 10, and the next new finger gets index
// 0 while the other keeps 1. A finger that is neither known nor new yields -1.
int SystemEvents::FingerIndex(int64_t systemId, bool isNew) {
    auto known = std::find(_fingers.begin(), _fingers.end(), systemId + 1);
    if (known == _fingers.end() && isNew) {
        known = std::find(_fingers.begin(), _fingers.end(), 0);
        if (known == _fingers.end()) known = _fingers.insert(known, 0);
        *known = systemId + 1;
    }
    return known == _fingers.end() ? -1 : static_cast<int>(known - _fingers.begin());
}

// Mouse events that SDL makes from touches have the id SDL_TOUCH_MOUSEID. They are skipped, as HandleFinger
// gets the touches themselves.
static void HandleMouseButton(const SDL_MouseButtonEvent& event) {
    if (event.which == SDL_TOUCH_MOUSEID || event.button != SDL_BUTTON_LEFT) return;
    if (event.type == SDL_MOUSEBUTTONDOWN)
        Input::Current().Press(PixelOf(event.windowID, event.x, event.y));
    else
        Input::Current().Release();
}

static void TurnWheel(const SDL_MouseWheelEvent& event) {
    // With reversed scrolling SDL reports the opposite sign, and this turns it back, so the wheel
    // means the same on all systems.
    const float direction = event.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.f : 1.f;
    Input::Current().TurnWheel(Vec2{event.preciseX, event.preciseY} * direction);
}

void SystemEvents::HandleFinger(const SDL_TouchFingerEvent& event) {
    const int finger = FingerIndex(event.fingerId, event.type == SDL_FINGERDOWN);
    if (finger < 0) return;
    // SDL gives touches as fractions of the window from its upper left corner: a y of 0.25 on a
    // screen 1000 high becomes 750.
    const Vec2 point{event.x * static_cast<float>(Screen::Current().Width()),
                     (1 - event.y) * static_cast<float>(Screen::Current().Height())};
    Input& input = Input::Current();
    if (event.type == SDL_FINGERDOWN) return input.Press(point, finger);
    // A lifted finger is moved first as well, so that the release happens where it left the glass.
    input.MoveTo(point, finger);
    if (event.type == SDL_FINGERMOTION) return;
    input.Release(finger);
    // Only now may the index go to another finger; Release still needed it.
    _fingers[finger] = 0;
}

static void HandleWindow(uint8_t event) {
    Runtime& runtime = Runtime::Current();
    switch (event) {
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // The release of a button held now may go to another window, so presses are cancelled
            // rather than left hanging.
            Input::Current().Cancel();
            return runtime.SetFocused(false);
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return runtime.SetFocused(true);
        case SDL_WINDOWEVENT_MINIMIZED:
            return runtime.SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
        // A minimized window may come back maximized.
        case SDL_WINDOWEVENT_MAXIMIZED:
            return runtime.SetPaused(false);
    }
}

void SystemEvents::Handle(const SDL_Event& event) {
    Input& input = Input::Current();
    Runtime& runtime = Runtime::Current();
    switch (event.type) {
        case SDL_MOUSEMOTION:
            // As with the buttons, movements that SDL derives from touches would otherwise count
            // twice.
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                input.MoveTo(PixelOf(event.motion.windowID, event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return HandleMouseButton(event.button);
        case SDL_MOUSEWHEEL:
            return TurnWheel(event.wheel);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return HandleFinger(event.tfinger);
        case SDL_KEYDOWN:
            Paste(event.key);
            // A key held down repeats only while someone writes, so that Erase can remove several
            // letters, whereas a held Back acts once.
            if (!event.key.repeat || input.CurrentWriter()) input.PressKey(KeyOf(event.key));
            return;
        case SDL_KEYUP:
            return input.ReleaseKey(KeyOf(event.key));
        case SDL_TEXTINPUT:
            return input.Write(event.text.text);
        case SDL_WINDOWEVENT:
            return HandleWindow(event.window.event);
        case SDL_APP_DIDENTERBACKGROUND:
            return runtime.SetPaused(true);
        case SDL_APP_WILLENTERFOREGROUND:
            return runtime.SetPaused(false);
        case SDL_SENSORUPDATE:
            return input.Accelerate(PullOf(event.sensor.data));
        case SDL_APP_LOWMEMORY:
            return runtime.LowMemory.Fire();
        case SDL_QUIT:
            return Device::Current().RequestQuit();
    }
}

}  // namespace Engine
