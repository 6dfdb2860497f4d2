// Events and requests for windows that open and close, for the HUD, and for the scene's camera.
#pragma once

#include <string>

#include "engine/core/Referable.h"

namespace Zadodir {

class BaseUI;
class WindowController;
enum class WindowState : int32_t;

// ---- Windows. Each change of state fires its own event, except for Suspended, and then Window_StateChanged.

struct Window_Appear {
    Engine::Ref<Zadodir::WindowController> WindowController;
};
// The window counts as shown, though its opening animation may still run. Also fired when the window comes
// back after another one.
struct Window_Show {
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_Disappear {
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_Hide {
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_StateChanged {
    Engine::Ref<WindowController> Window;
    WindowState State;
    bool Force;  // set for Appear when the window is shown without an animation
};

struct Window_AnimationComplete {  // the opening animation has ended
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_TopWindowChanged {  // not fired when the last window closes
    Engine::Ref<WindowController> NewWindow;
};
struct Window_WindowEnqueued {
    std::string Type;  // the class name
};

struct Window_ShowBlur {
    bool Enable;
    bool Force;                 // changes the blur at once, without an animation
    bool ApplyColorCorrection;  // also changes the scene's tint
};

// ---- The scene's HUD

struct UiShown {
    Engine::Ref<BaseUI> Ui;
};
// Asks the HUD's elements to join the present UiManager.
struct UiManager_AddUiElementRequest {};

// ---- The camera

// The camera was fitted to the screen, at the start or after a change of the screen's size.
struct Camera_HasChanged {};

struct Camera_CullingMask {
    std::string Layer;
    bool Enable;
};

struct ScrollMoveTo {
    float X, Y;
    bool Force;  // without an animation
};
struct ScrollMoveToPointer {
    std::string ImprovementName;
    bool Force;
};
struct ScrollStop {};  // the player has touched the room

struct Camera_MoveToSnapshot {};  // never fired

}  // namespace Zadodir
