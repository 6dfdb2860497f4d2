/*
 * Picks the sprite for a level's limit: the one for its type is set first, and OffSprite then
 * replaces it if the limit is off and the type has an asset.
 */
#include "game/kitchen/hud/LevelLimitView.h"

namespace Zadodir {

void LevelLimitAsset::Describe(Engine::Fields<LevelLimitAsset>& f) {
    f.Base<BaseAssetHolderItem<LevelLimitType>>();
    f.Value("off", &LevelLimitAsset::OffSprite);
}

void LevelLimitView::SetupLimitSprite(LevelLimitType type, bool on) {
    SetupSpriteByType(type);
    const LevelLimitAsset* asset = on ? nullptr : GetAssetByType(type);
    if (asset) SetupSprite(asset->OffSprite, false);
}

}  // namespace Zadodir
