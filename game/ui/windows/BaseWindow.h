// Base of the windows. A window's class and its template have the same name.
//
//     CommonWindowsHelper::Open("SettingsWindow");
//     SettingsButton : IconButton  icon=gear  + WindowOpener window=SettingsWindow    # the same, in a template
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"

namespace Zadodir {

class WindowController;

class BaseWindow : public GameComponent {
public:
    Engine::Ref<WindowController> Controller() const;

    virtual void Init() {}                     // sets up the content before the window shows
    virtual void DeInit() {}                   // undoes Init
    virtual void UpdateUiState(bool isShown);  // hides the scene's HUD for the window, and shows it again
    void Hide() override;                      // logs an error; Controller()->Hide() closes the window

protected:
    Tarvik::Subscriptions _subscriptions;  // end when the window has hidden, before DeInit

private:
    friend class WindowController;
    void EndOpening() { _subscriptions.End(), DeInit(); }

    mutable Engine::Ref<WindowController> _controller;
};

// A window that shows itself in Init.
class BaseManagedWindow : public BaseWindow {
public:
    void Init() override;
    void DeInit() override { DeInitWindow(); }

    virtual void InitWindow() = 0;
    virtual void ShowAction() {}  // called when the window begins to show
    virtual void DeInitWindow() = 0;
};

}  // namespace Zadodir
