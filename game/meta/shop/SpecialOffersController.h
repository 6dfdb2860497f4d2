// Offers that are open for a while.
#pragma once

#include <optional>

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/notifications/NotificationType.h"

namespace Zadodir {

// Reminders of an offer; Unknown for none.
struct SpecialOfferNotification {
    NotificationType StartedNotification = NotificationType::Unknown;
    NotificationType EndSoonNotification = NotificationType::Unknown;
};

struct SpecialOfferInfo {
    bool Disabled = false;
    Engine::DateTime StartTime;  // none: from the beginning
    std::optional<SpecialOfferNotification> Notification;
};

// What shows an offer, by name.
struct SpecialOfferViewInfo {
    std::string Window;
    std::string Icon;
};

class SpecialOffersController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    // There are none yet.
    std::vector<SpecialOfferInfo> AllOffers() const { return {}; }
    std::vector<SpecialOfferInfo> GetActiveSpecialOffers(
        const std::vector<std::string>& /*ignoreValidators*/) const {
        return {};
    }
    // Whether the player may buy it, by what they have bought and how they play.
    bool IsForPlayer(const SpecialOfferInfo& /*offer*/) const { return true; }
    // When the player saw it first, and how long it lasts from then on. None when it was never shown, or has no end.
    Engine::DateTime GetSpecialOfferShowDate(const SpecialOfferInfo& /*offer*/) const { return {}; }
    Tarvik::TimeDelta GetSpecialOfferDuration(const SpecialOfferInfo& /*offer*/) const { return {}; }
    std::optional<SpecialOfferViewInfo> TryGetSpecialOfferView(const SpecialOfferInfo&) const { return {}; }
};

}  // namespace Zadodir
