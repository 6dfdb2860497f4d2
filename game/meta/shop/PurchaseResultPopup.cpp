#include "game/meta/shop/PurchaseResultPopup.h"

#include "engine/time/Task.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

void PurchaseResultPopupHandler::Init() {
    _subscriptions.When(GameState::Instance().Get<PurchasesController>().OnGranted, this,
                        &PurchaseResultPopupHandler::ShowSoon);
    _subscriptions.When<Window_Show>(this, &PurchaseResultPopupHandler::ShowSoon);
}

// Waits a frame, as the window in which the player has paid shows the goods itself.
void PurchaseResultPopupHandler::ShowSoon() {
    if (ShouldShow())
        Engine::Tasks::Current().CallAfter(this, 0, {this, &PurchaseResultPopupHandler::ShowOverWindow});
}

// The player may need the goods in the window that is open. While a level is played, or while the window can't be
// interrupted, they wait for the next one, or until it has closed.
void PurchaseResultPopupHandler::ShowOverWindow() {
    const Engine::Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    if (top && top->IsVisible() && top->CanBeHiddenByPlayer()) TryShow();
    if (!top && !LevelProcessManager::Instance()) OnEventTrigger.Fire(this);
}

bool PurchaseResultPopupHandler::ShouldShow() const {
    const auto purchases = PurchaseManager::Instance();
    return purchases && purchases->CanShowPurchaseResultWindow();
}

bool PurchaseResultPopupHandler::TryShow() {
    if (TutorialActive() || !ShouldShow()) return false;
    PurchaseManager::Instance()->ShowPurchaseResultWindow();
    return true;
}

}  // namespace Zadodir
