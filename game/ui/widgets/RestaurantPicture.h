// Gives an image another picture in some restaurants, from the moment the player is on the way there.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class RestaurantPicture final : public Engine::Component {
public:
    std::vector<NamedSprite> Sprites;  // by restaurant; elsewhere the image keeps its own

    static bool IsPlayerIn(std::string_view restaurant);

    static void Describe(Engine::Fields<RestaurantPicture>& f);
    void Started() override;
};

}  // namespace Zadodir
