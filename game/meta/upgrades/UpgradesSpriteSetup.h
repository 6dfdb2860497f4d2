// The pictures of a restaurant's upgrades, for each level.
#pragma once

#include "game/core/basics/AtLevel.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct UpgradePreview {
    std::string Upgrade;
    std::vector<std::shared_ptr<const Engine::Sprite>> LevelPreviews;

    const std::shared_ptr<const Engine::Sprite>& GetSprite(int32_t level) const {
        return AtLevel(LevelPreviews, level);
    }
    static void Describe(Engine::Fields<UpgradePreview>& f) {
        f.Value("upgrade", &UpgradePreview::Upgrade).Required();
        f.List("sprites", &UpgradePreview::LevelPreviews);
    }
};

class UpgradesSpriteSetup final : public BaseSpriteSetup {
public:
    std::vector<UpgradePreview> UpgradePreviews;

    const UpgradePreview* Find(std::string_view upgradeName) const {
        const auto found = std::ranges::find(UpgradePreviews, upgradeName, &UpgradePreview::Upgrade);
        return found == UpgradePreviews.end() ? nullptr : &*found;
    }
    static void Describe(Engine::Fields<UpgradesSpriteSetup>& f) {
        f.List("upgrades", &UpgradesSpriteSetup::UpgradePreviews);
    }
};

}  // namespace Zadodir
