// The player's avatars and frames, as the windows of a scene show and change them.
#pragma once

#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/vanity/VanityItemId.h"
#include "game/meta/vanity/VanityItemsSpriteSetup.h"

namespace Zadodir {

class CustomizationManager : public BaseManager {
public:
    using Icon = VanityItemsSpriteSetup::Sprite;

    CustomizationManager() { Name = "CustomizationManager"; }

    // What the player wears.
    VanityItemId PlayerAvatar() const { return VanityItemId::DefaultAvatar; }
    VanityItemId PlayerFrame() const { return VanityItemId::DefaultFrame; }

    // False when it can't be given.
    virtual bool UnlockItem(const VanityItemId&) { return false; }
    // None where there is no such picture.
    virtual Engine::Promise<Icon> GetImageAvatar(const std::string& name);
    virtual Engine::Promise<Icon> GetAvatarFrame(const std::string& name);

private:
    KeptAsset<VanityItemsSpriteSetup> _sprites{"vanityitems_main", "VanityItemsSpriteSetup",
                                               "LoadAvatarSpriteSetup"};
};

}  // namespace Zadodir
