// Tells the player that the progress can't be saved, and what to do about it.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

class SavingFailedPopup final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::All; }
    PopupSeverity Severity() const override { return PopupSeverity::Maximum; }
    PopupPriority Priority() const override { return PopupPriority::ConsolationReward; }
    void Init() override { _watch.Start(); }
    void DeInit() override { _watch.Stop(); }
    bool ShouldShow() const override;
    bool TryShow() override;

private:
    void Look();

    Tarvik::IntervalAsyncUpdater _watch{{this, &SavingFailedPopup::Look}, 1, false, 1};
};

}  // namespace Zadodir
