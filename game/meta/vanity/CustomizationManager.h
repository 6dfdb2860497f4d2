// The player's avatars and frames, as the windows of a scene show and change them.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class CustomizationManager : public BaseManager {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;

    CustomizationManager() { Name = "CustomizationManager"; }

    // False when it can't be given.
    virtual bool UnlockItem(const VanityItemId&) { return false; }
    virtual Engine::Promise<Icon> GetImageAvatar(const std::string& /*name*/) { return {}; }
    virtual Engine::Promise<Icon> GetAvatarFrame(const std::string& /*name*/) { return {}; }
};

}  // namespace Zadodir
