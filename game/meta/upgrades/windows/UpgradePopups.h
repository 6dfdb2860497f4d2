// The popups for upgrades in a room: the window in which they are delivered, and the one in which they are
// bought.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

struct Scene_LoadCompleted_Post;
struct Upgrade_DeliveryTick;

// Opens as soon as an upgrade has arrived and no other window is open.
class UpgradeDeliveryPopupHandler final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::ByEvent; }
    PopupSeverity Severity() const override { return PopupSeverity::Important; }
    PopupPriority Priority() const override { return PopupPriority::UpgradeDelivery; }
    bool ShouldShow() const override;
    bool TryShow() override;

    void Init() override;
    void DeInit() override;

private:
    void OnSceneOpen(const Scene_LoadCompleted_Post& e);
    void OnUpgradeDeliveryTick(const Upgrade_DeliveryTick& e);

    bool _sceneOpened = false;
    Tarvik::Subscriptions _subscriptions;
};

std::unique_ptr<PopupHandler> RecommendedUpgradePopup();  // due when the player can pay for another upgrade

}  // namespace Zadodir
