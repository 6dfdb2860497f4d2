// Finds the pictures of the inbox by their names: the avatars of senders, and the images inside letters.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class InboxSpriteSetup final : public BaseSpriteSetup {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    std::vector<NamedSprite> SenderAvatars, InMessageImages;

    Sprite GetSenderAvatar(const std::string& id) const { return Find(SenderAvatars, id); }
    Sprite GetInMessageImage(const std::string& id) const { return Find(InMessageImages, id); }

    static void Describe(Engine::Fields<InboxSpriteSetup>& f) {
        f.List("avatars", &InboxSpriteSetup::SenderAvatars);
        f.List("images", &InboxSpriteSetup::InMessageImages);
    }

private:
    static Sprite Find(const std::vector<NamedSprite>& sprites, const std::string& id) {
        const auto found = std::ranges::find(sprites, id, &NamedSprite::Name);
        return found == sprites.end() || id.empty() ? nullptr : found->Sprite;
    }
};

}  // namespace Zadodir
