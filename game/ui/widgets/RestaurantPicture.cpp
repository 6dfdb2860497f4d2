#include "game/ui/widgets/RestaurantPicture.h"

#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"

namespace Zadodir {

void RestaurantPicture::Describe(Engine::Fields<RestaurantPicture>& f) {
    f.List("sprites", &RestaurantPicture::Sprites).Count(1);
}

bool RestaurantPicture::IsPlayerIn(std::string_view restaurant) {
    return BrothwickContext::Instance().LoadingService().LastTargetScene().GetRestaurantName() == restaurant;
}

void RestaurantPicture::Enabled() {
    Engine::Ref<Engine::Image> image = Get<Engine::Image>();
    if (!_usual) _usual = image->GetSprite();
    auto shown = _usual;
    for (const NamedSprite& own : Sprites)
        if (IsPlayerIn(own.Name)) shown = own.Sprite;
    image->SetSprite(shown);
}

}  // namespace Zadodir
