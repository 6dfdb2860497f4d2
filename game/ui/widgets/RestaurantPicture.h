// Gives an image a different sprite in some restaurants, chosen whenever its object appears. While another
// restaurant is loading, that one counts.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class RestaurantPicture final : public Engine::Component {
public:
    // Named after their restaurants. In any other, the image shows its usual sprite.
    std::vector<NamedSprite> Sprites;

    static bool IsPlayerIn(std::string_view restaurant);

    static void Describe(Engine::Fields<RestaurantPicture>& f);
    void Enabled() override;

private:
    std::shared_ptr<const Engine::Sprite> _usual;
};

}  // namespace Zadodir
