// What is in a window. Each kind is a class of its own; its template bears the same name.
//
//     WindowManager::Current().ShowWindow<NoticeWindow>([](NoticeWindow& window) {
//         window.SetupMessage("Ready!", true);
//         window.Controller()->Show();
//     });
#pragma once

#include "game/ui/widgets/GameComponent.h"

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

// One that always opens in the same steps.
class BaseManagedWindow : public BaseWindow {
public:
    void Init() override;
    void DeInit() override { DeInitWindow(); }

    virtual void InitWindow() = 0;  // fills it
    virtual void ShowAction() {}    // when it has begun to show
    virtual void DeInitWindow() = 0;
};

}  // namespace Zadodir
