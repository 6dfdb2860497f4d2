// The upgrades windows that open by themselves in a room.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

struct Scene_LoadCompleted_Post;
struct Upgrade_DeliveryTick;

// Opens the delivery window when a delivery is due.
class UpgradeDeliveryPopupHandler final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::ByEvent; }
    PopupSeverity Severity() const override { return PopupSeverity::Important; }
    PopupPriority Priority() const override { return PopupPriority::UpgradeDelivery; }
    bool ShouldShow() const override;
    bool TryShow() override;

    void Init() override;

private:
    void OnSceneOpen(const Scene_LoadCompleted_Post& e);
    void OnUpgradeDeliveryTick(const Upgrade_DeliveryTick& e);

    bool _sceneOpened = false;
    Tarvik::Subscriptions _subscriptions;
};

// Offers recommended upgrades that the player can pay for.
std::unique_ptr<PopupHandler> RecommendedUpgradePopup();

}  // namespace Zadodir
