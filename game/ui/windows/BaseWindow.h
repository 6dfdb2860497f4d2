// What is in a window. Each kind is a class of its own, which fills itself in Init; its template bears the same name.
//
//     CommonWindowsHelper::Open("SettingsWindow");
//     SettingsButton : IconButton  icon=gear  + WindowOpener window=SettingsWindow    # the same, in a template
#pragma once

#include "game/core/basics/GameComponent.h"

namespace Zadodir {

class WindowController;

class BaseWindow : public GameComponent {
public:
    Engine::Ref<WindowController> Controller() const;

    virtual void Init() {}                     // fills it, before it is shown
    virtual void DeInit() {}                   // after it has hidden: undoes what this opening has set up
    virtual void UpdateUiState(bool isShown);  // the scene's HUD makes way for a window, and comes back
    void Hide() override;                      // not for windows: their controller hides them

private:
    mutable Engine::Ref<WindowController> _controller;
};

// One that shows itself, too, as soon as it is filled.
class BaseManagedWindow : public BaseWindow {
public:
    void Init() override;
    void DeInit() override { DeInitWindow(); }

    virtual void InitWindow() = 0;  // fills it
    virtual void ShowAction() {}    // when it has begun to show
    virtual void DeInitWindow() = 0;
};

}  // namespace Zadodir
