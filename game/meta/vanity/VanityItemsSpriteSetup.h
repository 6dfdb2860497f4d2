// The pictures of all avatars and frames by their names.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

// Finds the picture of an avatar or a frame by its name, in two separate lists that are described
// as "avatars" and "frames". Both getters share one linear search in which the first entry with
// the name wins. An empty or unknown name gives null, so callers have to expect that.
class VanityItemsSpriteSetup final : public BaseSpriteSetup {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    std::vector<NamedSprite> Avatars, AvatarFrames;

    Sprite GetAvatarSprite(const std::string& id) const { return Find(Avatars, id); }
    Sprite GetAvatarFrameSprite(const std::string& id) const { return Find(AvatarFrames, id); }

    static void Describe(Engine::Fields<VanityItemsSpriteSetup>& f) {
        f.List("avatars", &VanityItemsSpriteSetup::Avatars);
        f.List("frames", &VanityItemsSpriteSetup::AvatarFrames);
    }

private:
    static Sprite Find(const std::vector<NamedSprite>& sprites, const std::string& id) {
        auto found = std::ranges::find(sprites, id, &NamedSprite::Name);
        return found == sprites.end() || id.empty() ? nullptr : found->Sprite;
    }
};

}  // namespace Zadodir
