#include "game/ui/hud/MovingUIElement.h"

#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Tarvik::Contains;
using Tarvik::EventManager;

void MovingUIElement::Describe(Engine::Fields<MovingUIElement>& f) {
    f.Value("move", &MovingUIElement::MoveDirectionVector);
    f.List("use_with_windows", &MovingUIElement::UseWithWindows);
}

void MovingUIElement::Started() {
    _startLocalPosition = Owner().LocalPosition();
    EventManager::Subscribe<Window_Appear>(this, &MovingUIElement::OnShowWindow);
    EventManager::Subscribe<Window_Hide>(this, &MovingUIElement::OnHideWindow);
}

void MovingUIElement::OnShowWindow(const Window_Appear& e) {
    if (CanHide(*e.WindowController))
        Hide(false);
    else
        Show();
}

void MovingUIElement::OnHideWindow() {
    if (!WindowManager::Exists() || !WindowManager::Current().HasWindows()) Show();
}

bool MovingUIElement::CanHide(const WindowController& controller) const {
    Engine::Ref<BaseWindow> window = controller.Window();
    return !window || !Contains(UseWithWindows, WindowType{window->GetType().Name});
}

void MovingUIElement::Hide(bool force) {
    Seq = TweenHelper::CreateSequence(this);
    const Engine::Vec3 target = _startLocalPosition + MoveDirectionVector;
    if (force)
        Owner().SetLocalPosition(target);
    else
        Seq.Append(MoveLocalTo(&Owner(), target, TweenDuration));
}

void MovingUIElement::Show() {
    TweenHelper::ReplaceSequence(this, Seq).Append(MoveLocalTo(&Owner(), _startLocalPosition, TweenDuration));
}

}  // namespace Zadodir
