#include "game/kitchen/boosters/BoosterAssetsHolder.h"

#include "engine/skeleton/SkeletonData.h"

namespace Zadodir {

void BoosterAsset::Describe(Engine::Fields<BoosterAsset>& f) {
    f.Base<BaseAssetHolderItem>();
    f.Value("off", &BoosterAsset::InactiveSprite);
    f.Value("part", &BoosterAsset::PartSprite);
    f.Value("animation", &BoosterAsset::Animation);
}

}  // namespace Zadodir
