// Pictures of boosters, as a data file:
//
//     BoosterAssetsHolder
//       items
//         - {type=TastyTime sprite=booster-tasty-time off=booster-tasty-time-off part=booster-tasty-time-part}
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Engine {
class SkeletonData;
}

namespace Zadodir {

struct BoosterAsset : BaseAssetHolderItem<BoosterType> {
    std::shared_ptr<const Engine::Sprite> InactiveSprite;
    std::shared_ptr<const Engine::Sprite> PartSprite;
    std::shared_ptr<const Engine::SkeletonData> Animation;

    static void Describe(Engine::Fields<BoosterAsset>& f);
};

class BoosterAssetsHolder final : public BaseAssetsHolder<BoosterAsset, BoosterType> {
public:
    const Zadodir::BoosterAsset* BoosterAsset(BoosterType type) const { return GetAssetByType(type); }
};

}  // namespace Zadodir
