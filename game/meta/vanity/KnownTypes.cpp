// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/meta/vanity/VanityItemsSpriteSetup.h"

namespace Zadodir {

void RegisterMetaVanityTypes() {
    ADD_TYPES(AvatarView, AvatarFrameView, PlayerAppearance, VanityItemPreview, VanityItemsSpriteSetup);
}

}  // namespace Zadodir
