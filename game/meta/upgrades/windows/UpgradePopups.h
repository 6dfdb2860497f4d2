// What offers itself in a room: the window in which upgrades arrive, and that in which the player buys them.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

struct Scene_LoadCompleted_Post;
struct Upgrade_DeliveryTick;

// Speaks up as soon as one has arrived, when the player looks at nothing else.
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

std::unique_ptr<PopupHandler> RecommendedUpgradePopup();  // when another one can be paid for

}  // namespace Zadodir
