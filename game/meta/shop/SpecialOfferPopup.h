// Shows a special offer when the player enters a room.
#pragma once

#include "game/meta/shop/SpecialOfferInfo.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

class SpecialOfferPopupHandler final : public PopupHandler {
public:
    explicit SpecialOfferPopupHandler(SharedOffer offer) : _specialOfferInfo(std::move(offer)) {}

    PopupEventType EventTypeFlags() const override { return PopupEventType::SceneOpen; }
    PopupSeverity Severity() const override { return PopupSeverity::Normal; }
    PopupPriority Priority() const override { return PopupPriority::SpecialOffer; }
    int GetTotalPriority() const override;
    bool ShouldShow() const override;
    bool TryShow() override;

private:
    SharedOffer _specialOfferInfo;
};

// Meant for offers that remove adverts. Shows nothing yet, and isn't registered in any scene.
class NoAdsOfferPopupHandler final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::SceneOpen; }
    PopupSeverity Severity() const override { return PopupSeverity::Normal; }
    PopupPriority Priority() const override { return PopupPriority::Cooking; }
    bool ShouldShow() const override;
    bool TryShow() override { return !TutorialActive() && ShouldShow(); }
};

}  // namespace Zadodir
