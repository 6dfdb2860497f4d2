// Offers that are open for a while.
#pragma once

#include <optional>

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct SpecialOfferInfo {};

// What shows an offer, by name.
struct SpecialOfferViewInfo {
    std::string Window;
    std::string Icon;
};

class SpecialOffersController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;

    // There are none yet.
    std::vector<SpecialOfferInfo> GetActiveSpecialOffers(
        const std::vector<std::string>& /*ignoreValidators*/) const {
        return {};
    }
    std::optional<SpecialOfferViewInfo> TryGetSpecialOfferView(const SpecialOfferInfo&) const { return {}; }
};

}  // namespace Zadodir
