// Slides its object out of the way of windows, and back when all have closed.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "game/ui/windows/WindowType.h"

namespace Zadodir {

class WindowController;
struct Window_Appear;

class MovingUIElement : public Engine::Component {
public:
    static constexpr float TweenDuration = 0.5f;

    Engine::Vec3 MoveDirectionVector;        // from the usual position to the hidden one
    std::vector<WindowType> UseWithWindows;  // windows under which the element is in view
    Engine::OwnedSequence Seq;

    virtual void Show();
    void Hide(bool force);
    virtual bool CanHide(const WindowController& controller) const;

    static void Describe(Engine::Fields<MovingUIElement>& f);

    void Started() override;

private:
    void OnShowWindow(const Window_Appear& e);
    void OnHideWindow();

    Engine::Vec3 _startLocalPosition;
};

}  // namespace Zadodir
