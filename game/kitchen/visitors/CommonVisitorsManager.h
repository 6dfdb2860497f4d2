// The collection of visitors, as the windows of a scene show and change it.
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

    Tarvik::EventBus<std::string> OnVisitorPurchased;  // his name

    CommonVisitorsManager();

    static VisitorsController& Roster();  // whom there is and whom the player has

    // Those whom the player can collect; unlocked: only whom he has or can buy.
    Names GetWindowVisitorNames(bool unlockedOnly) const;
    Engine::Promise<Icon> GetVisitorIcon(const std::string& visitorName);  // none when there is no such icon
    // One who is bought comes to the restaurants at once if there is room for him. Without enough money the shop opens.
    bool TryBuyVisitor(const std::string& name);

protected:
private:
    Tarvik::SharedAsset<VisitorsAssetsHolder> _icons{AssetHolderBundleName, AssetHolderAssetName};
    std::shared_ptr<const VisitorsAssetsHolder> _visitorsAssetsHolder;  // from the first icon on
};

}  // namespace Zadodir
