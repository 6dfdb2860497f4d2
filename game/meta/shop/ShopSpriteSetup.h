// The shop's pictures, found by name.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class ShopSpriteSetup final : public BaseSpriteSetup {
public:
    std::vector<NamedSprite> Icons;

    std::shared_ptr<const Engine::Sprite> GetIcon(const std::string& itemName) const {
        const auto found = std::ranges::find(Icons, itemName, &NamedSprite::Name);
        return found == Icons.end() || itemName.empty() ? nullptr : found->Sprite;
    }
    static void Describe(Engine::Fields<ShopSpriteSetup>& f) {
        f.List("icons", &ShopSpriteSetup::Icons).Required();
    }
};

}  // namespace Zadodir
