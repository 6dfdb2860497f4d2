// A picture for each restaurant in the star tournament, which no window shows so far.
#pragma once

#include "engine/assets/DataAsset.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class StarTournamentResourceSetup final : public Engine::DataAsset {
public:
    std::vector<NamedSprite> RestaurantIcons;

    static void Describe(Engine::Fields<StarTournamentResourceSetup>& f) {
        f.List("restaurants", &StarTournamentResourceSetup::RestaurantIcons);
    }
};

}  // namespace Zadodir
