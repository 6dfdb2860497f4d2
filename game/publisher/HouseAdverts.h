// Shows the house's own adverts where the publisher has none.
#pragma once

#include "game/ads/AdSystemShow.h"
#include "services/publisher/LocalPublisher.h"

namespace Zadodir {

class HouseAdverts final : public Services::LocalPublisher::AdScreen {
public:
    HouseAdverts();

    std::string Placement;  // which the next one for a reward is for

    bool IsReady(const std::string& slot) const override;
    bool TryShow(const std::string& slot, const Engine::Callback<bool>& closed) override;

private:
    AdSystemShow _show;
};

}  // namespace Zadodir
