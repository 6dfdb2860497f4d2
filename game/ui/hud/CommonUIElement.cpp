/*
 * Hands a HUD element to the canvas once the scene is initialized.
 */
#include "game/ui/hud/CommonUIElement.h"

#include "framework/events/EventManager.h"
#include "game/messages/SceneEvents.h"
#include "game/ui/windows/UICanvas.h"

namespace Zadodir {

void CommonUIElement::Created() {
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &CommonUIElement::OnSceneLoaded);
}

void CommonUIElement::Init() {
    // An element inside another one moves along with the outer one.
    if (Owner().GetAbove<CommonUIElement>(false)) return;
    if (Engine::Ref<UICanvas> canvas = UICanvas::Instance()) canvas->SetupUi(Owner());
}

}  // namespace Zadodir
