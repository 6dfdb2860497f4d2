#include "game/ui/widgets/RestaurantPicture.h"

#include "game/app/LoadingService.h"
#include "game/core/state/BrothwickContext.h"

namespace Zadodir {

void RestaurantPicture::Describe(Engine::Fields<RestaurantPicture>& f) {
    f.List("sprites", &RestaurantPicture::Sprites).Count(1);
}

bool RestaurantPicture::IsPlayerIn(std::string_view restaurant) {
    return BrothwickContext::Instance().LoadingService().LastTargetScene().GetRestaurantName() == restaurant;
}

void RestaurantPicture::Started() {
    for (const NamedSprite& own : Sprites)
        if (IsPlayerIn(own.Name)) Get<Engine::Image>()->SetSprite(own.Sprite);
}

}  // namespace Zadodir
