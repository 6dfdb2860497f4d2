// The icon of a limit, such as "no burnt food".
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct LevelLimitAsset : BaseAssetHolderItem<LevelLimitType> {
    std::shared_ptr<const Engine::Sprite> OffSprite;  // the icon for a limit that the level doesn't have

    static void Describe(Engine::Fields<LevelLimitAsset>& f);
};

class LevelLimitAssetsHolder final : public BaseAssetsHolder<LevelLimitAsset, LevelLimitType> {
public:
    const Zadodir::LevelLimitAsset* LevelLimitAsset(LevelLimitType type) const {
        return GetAssetByType(type);
    }
};

class LevelLimitView final : public BaseAssetView<LevelLimitAssetsHolder, LevelLimitAsset, LevelLimitType> {
public:
    void SetupLimitSprite(LevelLimitType type, bool on);
};

}  // namespace Zadodir
