// The player's collection of guests, for the windows of a scene.
#pragma once

#include "framework/bundles/SharedAsset.h"
#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"
#include "game/kitchen/visitors/VisitorsAssetsHolder.h"
#include "game/kitchen/visitors/VisitorsController.h"

namespace Zadodir {

class CommonVisitorsManager : public SceneManager<CommonVisitorsManager> {
public:
    using Names = VisitorsController::Names;
    using Icon = std::shared_ptr<const Engine::Sprite>;

    static constexpr const char *AssetHolderBundleName = "visitors_common",
                                *AssetHolderAssetName = "VisitorsAssetsHolder";

    Tarvik::EventBus<std::string> OnVisitorPurchased;

    static VisitorsController& Roster();

    // The guests that can be collected. With `unlockedOnly`, only those whom the player has or can buy.
    Names GetWindowVisitorNames(bool unlockedOnly) const;
    Engine::Promise<Icon> GetVisitorIcon(const std::string& visitorName);
    // A bought guest is selected at once, unless the maximum number is selected already. If the player lacks
    // gems, the shop opens.
    bool TryBuyVisitor(const std::string& name);

protected:
private:
    Tarvik::SharedAsset<VisitorsAssetsHolder> _icons{AssetHolderBundleName, AssetHolderAssetName};
    std::shared_ptr<const VisitorsAssetsHolder> _visitorsAssetsHolder;  // held so that the icons stay loaded
};

}  // namespace Zadodir
