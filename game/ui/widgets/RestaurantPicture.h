// Gives an image a different sprite in some restaurants, even if its window is kept when the restaurant changes. The
// sprite changes as soon as the player leaves for another restaurant.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class RestaurantPicture final : public Engine::Component {
public:
    // One sprite per restaurant; in other restaurants, the image keeps its own.
    std::vector<NamedSprite> Sprites;

    static bool IsPlayerIn(std::string_view restaurant);

    static void Describe(Engine::Fields<RestaurantPicture>& f);
    void Enabled() override;

private:
    std::shared_ptr<const Engine::Sprite> _usual;
};

}  // namespace Zadodir
