#include "game/meta/vanity/CustomizationManager.h"

namespace Zadodir {

using Setup = std::shared_ptr<const VanityItemsSpriteSetup>;

Engine::Promise<CustomizationManager::Icon> CustomizationManager::GetImageAvatar(const std::string& name) {
    return _sprites.Get().Then(
        [name](const Setup& sprites) { return sprites ? sprites->GetAvatarSprite(name) : nullptr; });
}

Engine::Promise<CustomizationManager::Icon> CustomizationManager::GetAvatarFrame(const std::string& name) {
    return _sprites.Get().Then(
        [name](const Setup& sprites) { return sprites ? sprites->GetAvatarFrameSprite(name) : nullptr; });
}

}  // namespace Zadodir
