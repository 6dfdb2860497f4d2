// Gives an image another picture in some restaurants, from the moment the player is on the way there. What is kept and
// shown again, such as a window, may be in another restaurant by then.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class RestaurantPicture final : public Engine::Component {
public:
    std::vector<NamedSprite> Sprites;  // by restaurant; elsewhere the image keeps its own

    static bool IsPlayerIn(std::string_view restaurant);

    static void Describe(Engine::Fields<RestaurantPicture>& f);
    void Enabled() override;

private:
    std::shared_ptr<const Engine::Sprite> _usual;
};

}  // namespace Zadodir
