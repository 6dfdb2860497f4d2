// The looks that the player has chosen for the items of all restaurants' rooms.
#pragma once

#include "game/core/configs/RestaurantConfigs.h"
#include "game/core/state/BaseStateController.h"
#include "game/room/improvements/ImprovementsConfig.h"

namespace Zadodir {

struct ImprovementItemState {
    std::string Name;
    std::string SelectedVariant;  // empty: the item is not set up
    std::vector<std::string> BoughtPremiumVariants;

    std::string ToString() const { return Name + " " + SelectedVariant; }
    static void Describe(Engine::Fields<ImprovementItemState>& f);
};
struct ImprovementRestaurantState {
    std::vector<ImprovementItemState> ImprovementItems;

    static void Describe(Engine::Fields<ImprovementRestaurantState>& f);
};
class ImprovementControllerState final : public RestaurantDependentState<ImprovementRestaurantState> {};

class ImprovementController final : public StateControllerOf<ImprovementControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Config = std::shared_ptr<const ImprovementsConfig>;
    using Infos = std::vector<std::shared_ptr<const ImprovementInfo>>;

    Infos GetImprovementsInfos(const std::string& restaurantName) const;
    Config TryGetImprovementsConfig(const std::string& restaurantName) const;

    ImprovementRestaurantState* GetRestaurantState(const std::string& restaurantName);
    // Null if the item was never set up and none of its looks bought.
    const ImprovementItemState* GetImprovementState(const std::string& restaurantName,
                                                    const std::string& name) const;
    // Fires `ImprovementChanged` even if the variant stays the same.
    void SetupImprovementState(const std::string& restaurantName, const std::string& name,
                               const std::string& variant);

    void PurchasePremiumImprovement(const std::string& restaurantName, const std::string& name,
                                    const std::string& variant);
    bool IsPremiumItemBought(const std::string& restaurantName, const std::string& name,
                             const std::string& variant) const;

    void Init() override;
    void TryRefreshConfig() override { _configs.Refresh(Owner()); }

private:
    RestaurantConfigs<ImprovementsConfig> _configs{"ImprovementsConfig"};
};

}  // namespace Zadodir
