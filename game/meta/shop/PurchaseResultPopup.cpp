#include "game/meta/shop/PurchaseResultPopup.h"

#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/shop/PurchaseManager.h"

namespace Zadodir {

void PurchaseResultPopupHandler::Init() {
    _subscriptions.When(GameState::Instance().Get<PurchasesController>().OnGranted, this,
                        &PurchaseResultPopupHandler::OnGranted);
}

// In a kitchen, the popup doesn't open now, but later, such as after a window has closed.
void PurchaseResultPopupHandler::OnGranted() {
    if (!LevelProcessManager::Instance()) OnEventTrigger.Fire(this);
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
