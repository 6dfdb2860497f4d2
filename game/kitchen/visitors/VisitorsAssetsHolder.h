// Icons of guests for windows, as a data file:
//
//     VisitorsAssetsHolder
//       visitors
//         - {name=Farmer icon=visitor-farmer}
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/graphics/Sprite.h"

namespace Zadodir {

struct VisitorAssetInfo {
    std::string Name;
    std::shared_ptr<const Engine::Sprite> WindowIcon;

    static void Describe(Engine::Fields<VisitorAssetInfo>& f) {
        f.Value("name", &VisitorAssetInfo::Name);
        f.Value("icon", &VisitorAssetInfo::WindowIcon);
    }
};

class VisitorsAssetsHolder final : public Engine::DataAsset {
public:
    std::vector<VisitorAssetInfo> VisitorAssets;

    std::shared_ptr<const Engine::Sprite> GetVisitorSprite(const std::string& visitorName) const {
        for (const VisitorAssetInfo& visitor : VisitorAssets)
            if (visitor.Name == visitorName) return visitor.WindowIcon;
        return nullptr;
    }

    static void Describe(Engine::Fields<VisitorsAssetsHolder>& f) {
        f.List("visitors", &VisitorsAssetsHolder::VisitorAssets);
    }
};

}  // namespace Zadodir
