// Which adverts may be shown now, and how many were seen.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AdvertisementControllerState final : public BaseState {};
class AdvertisementControllerLocalState final : public BaseState {};

class AdvertisementController final
    : public StateControllerOf<AdvertisementControllerState, AdvertisementControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;

    void TryCreateAdvertisementProvider() {}  // unless there is one
    bool IsAvailableAnyInterstitial() const { return false; }
    bool ApplyNoAds() { return false; }  // false when there are none to do without
};

}  // namespace Zadodir
