// Lets `LocalPublisher` show the adverts of `AdvertisementController`.
#pragma once

#include "game/ads/AdSystemShow.h"
#include "services/publisher/LocalPublisher.h"

namespace Zadodir {

class HouseAdverts final : public Services::LocalPublisher::AdScreen {
public:
    HouseAdverts();

    std::string Placement;  // the placement of the next rewarded advert

    bool IsReady(const std::string& slot) const override;
    bool TryShow(const std::string& slot, const Engine::Callback<bool>& closed) override;

private:
    AdSystemShow _show;
};

}  // namespace Zadodir
