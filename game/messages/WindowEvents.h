// What windows, the scene's HUD and its camera announce, and what is asked of them.
#pragma once

#include <string>

#include "engine/core/Referable.h"

namespace Zadodir {

class BaseUI;
class WindowController;
enum class WindowState : int32_t;

// ---- Windows. Each change of state fires its own record and then Window_StateChanged; Suspended has no
// other.

struct Window_Appear {
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_Show {  // fully shown, also when it is the top window again
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_Disappear {  // begins to hide
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_Hide {  // is hidden
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_StateChanged {
    Engine::Ref<WindowController> Window;
    WindowState State;
    bool Force;  // only for Appear, when the window is shown at once
};

struct Window_AnimationComplete {  // of showing
    Engine::Ref<Zadodir::WindowController> WindowController;
};
struct Window_TopWindowChanged {  // not when the last one closes
    Engine::Ref<WindowController> NewWindow;
};
// It has to wait until those now open have closed.
struct Window_WindowEnqueued {
    std::string Type;  // the name of its class
};

// Asks for the blur behind the windows, or for its end.
struct Window_ShowBlur {
    bool Enable;
    bool Force;                 // at once
    bool ApplyColorCorrection;  // with its tint
};

// ---- The scene's HUD

struct UiShown {
    Engine::Ref<BaseUI> Ui;
};
// Every element that is not registered yet joins the present UiManager.
struct UiManager_AddUiElementRequest {};

// ---- The camera

struct Camera_HasChanged {};  // its part of the screen

// Shows or hides a layer.
struct Camera_CullingMask {
    std::string Layer;
    bool Enable;
};

// Asks the room's camera to go there.
struct ScrollMoveTo {
    float X, Y;
    bool Force;  // at once
};
struct ScrollMoveToPointer {
    std::string ImprovementName;
    bool Force;
};
struct ScrollStop {};  // the player has touched the room

struct Camera_MoveToSnapshot {};  // nobody fires this one

}  // namespace Zadodir
