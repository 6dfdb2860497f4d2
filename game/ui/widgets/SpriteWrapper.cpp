#include "game/ui/widgets/SpriteWrapper.h"

#include "engine/graphics/SpriteRenderer.h"

namespace Zadodir {

Engine::Ref<Engine::SpriteRenderer> SpriteWrapper::SpriteComponent() const {
    return Value();
}

void SpriteWrapper::SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, std::string_view layer,
                                int sortOrder) {
    if (!SpriteComponent()) return;
    if (!sprite) return Hide();
    CurrentSprite = std::move(sprite);
    SpriteComponent()->SetSprite(CurrentSprite);
    SetupOrder(layer, sortOrder);
    Show();
}

void SpriteWrapper::SetupOrder(std::string_view layer, int sortOrder) {
    if (!SpriteComponent() || (layer == "Default" && sortOrder == 0)) return;
    SpriteComponent()->SetSorting({Engine::SortingLayers::Find(layer), sortOrder});
}

}  // namespace Zadodir
