// Gives an image a different sprite in some restaurants. The sprite is chosen whenever the image is enabled.
// While another restaurant is loading, that one counts.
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
