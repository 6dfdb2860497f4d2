// Shows purchased goods that the player hasn't collected yet, such as those of a payment that was answered
// after the shop was closed.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

class PurchaseResultPopupHandler final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::All; }
    PopupSeverity Severity() const override { return PopupSeverity::Important; }
    PopupPriority Priority() const override { return PopupPriority::PurchaseResult; }
    bool ShouldShow() const override;
    bool TryShow() override;

    void Init() override;

private:
    void ShowSoon();
    void ShowOverWindow();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
