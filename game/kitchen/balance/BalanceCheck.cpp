#include "game/kitchen/balance/BalanceCheck.h"

#include "engine/core/Text.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/DefsConfig.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/generators/OrdersGenerator.h"
#include "game/kitchen/boosters/BoosterInfo.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/meta/events/strike/StrikeEventConfig.h"
#include "game/meta/shop/CatalogueCheck.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

using Engine::Format;
using Tarvik::Contains;
using Mistakes = std::vector<std::string>;

namespace {

// Burnt food fills its place for good if the level's limits forbid to throw food away, but not to burn it.
bool KeepsCharcoal(const LevelTargetInfo& target) {
    return Contains(target.Limits, LevelLimitType::trash) && !Contains(target.Limits, LevelLimitType::burn);
}

class KitchenCheck {
public:
    explicit KitchenCheck(const KitchenBalance& kitchen) : _kitchen(kitchen) {}

    Mistakes Run() {
        for (const MachineInfo& machine : _kitchen.Machines)
            CheckUpgrade("machine", machine.Name, machine.Upgrade);
        if (_kitchen.UpgradesInfo)
            for (const UpgradeInfo& upgrade : _kitchen.UpgradesInfo->Upgrades) CheckProgress(upgrade);
        for (const FoodInfo& food : _kitchen.Foods) CheckFood(food);
        for (const AliasInfo& alias : _kitchen.Aliases) CheckAlias(alias);
        for (const LevelInfo& level : _kitchen.Levels) CheckLevel(level);
        return std::move(_mistakes);
    }

private:
    template <class... A>
    void Tell(std::string_view format, const A&... arguments) {
        _mistakes.push_back(Format(format, arguments...));
    }
    template <class T>
    static bool Has(const std::vector<T>& all, const std::string& name) {
        return std::any_of(all.begin(), all.end(), [&](const T& each) { return each.Name == name; });
    }

    void CheckUpgrade(const char* what, const std::string& name, const std::string& upgrade) {
        bool isKnown = BalanceConfigProvider::IsNoneParameter(upgrade) ||
                       (_kitchen.UpgradesInfo && _kitchen.UpgradesInfo->GetUpgradeByName(upgrade));
        if (!isKnown) Tell("{0} {1}: there is no upgrade \"{2}\"", what, name, upgrade);
    }
    // Players pay for each level by what the upgrades' window shows of it, and that cuts times to whole seconds.
    void CheckProgress(const UpgradeInfo& upgrade) {
        const auto shown = [](const UpgradeLevelInfo& level) {
            return std::tuple(level.FoodPrice, level.Portions,
                              level.CookingTime.Span / Engine::TicksPerSecond);
        };
        for (size_t i = 1; i < upgrade.Levels.size(); ++i)
            if (shown(upgrade.Levels[i]) == shown(upgrade.Levels[i - 1]))
                Tell("upgrade {0}: level {1} looks like the one before, in whole seconds", upgrade.Name,
                     i + 1);
    }
    void CheckFood(const FoodInfo& food) {
        CheckUpgrade("food", food.Name, food.Upgrade);
        if (!BalanceConfigProvider::IsNoneParameter(food.Machine) && !Has(_kitchen.Machines, food.Machine))
            Tell("food {0}: there is no machine \"{1}\"", food.Name, food.Machine);
    }
    void CheckAlias(const AliasInfo& alias) {
        if (alias.Foods.empty()) Tell("alias {0} is made of nothing", alias.Name);
        for (const AliasFoodIngredient& food : alias.Foods)
            if (!Has(_kitchen.Foods, food.Name))
                Tell("alias {0}: there is no food \"{1}\"", alias.Name, food.Name);
    }

    void CheckLevel(const LevelInfo& level) {
        const int32_t number = level.Id.LevelIndex + 1;
        if (!level.TargetInfo || level.TargetInfo->Count <= 0) return Tell("level {0} has no goal", number);
        // This pointer doesn't own `_kitchen`, which exists longer than `config`.
        std::shared_ptr<const KitchenBalance> kitchen(std::shared_ptr<void>(), &_kitchen);
        std::shared_ptr<const UpgradesInfo> upgrades;
        if (_kitchen.UpgradesInfo) upgrades = {kitchen, &*_kitchen.UpgradesInfo};
        const BalanceConfigProvider config(level.Id, nullptr, kitchen, {}, {}, upgrades);
        const DenSecGenerator::Names dishes = DenSecGenerator(config).GetDishes();
        if (dishes.empty()) Tell("level {0}: nothing can be made yet", number);
        for (const std::string& dish : config.GetLevelActiveAliasNames())
            if (!Contains(dishes, dish))
                Tell("level {0}: the foods of \"{1}\" are open, but not yet their machine", number, dish);

        int32_t ordered = 0;
        for (const LevelOrderInfo& order : level.Orders) {
            ordered += static_cast<int32_t>(order.Aliases.size());
            if (order.Aliases.empty() || order.Aliases.size() > OrdersGenerator::MaxDishesInOrder)
                Tell("level {0}: an order has {1} dishes", number, order.Aliases.size());
            for (const std::string& alias : order.Aliases)
                if (!Contains(dishes, alias)) Tell("level {0}: \"{1}\" can't be made", number, alias);
        }
        const auto visitors = static_cast<int32_t>(level.Orders.size());
        const bool isLike = level.TargetInfo->Type == LevelTarget::like;
        const bool isDish = level.TargetInfo->Type == LevelTarget::dish;
        // Without a clock, a level ends after the last order in its list.
        const bool isOnce = visitors > 0 && level.Time <= Tarvik::TimeDelta::Zero;
        if (isOnce &&
            ((isLike && visitors < level.TargetInfo->Count) || (isDish && ordered < level.TargetInfo->Count)))
            Tell("level {0}: {1} visitors with {2} dishes don't reach its goal of {3}", number, visitors,
                 ordered, level.TargetInfo->Count);

        if (KeepsCharcoal(*level.TargetInfo) && _kitchen.CanBurnFood(level.Id.LevelIndex))
            Tell("level {0}: what burns may not be thrown away, and would take up its place for good",
                 number);
        if (level.RecommendedBooster != BoosterType::None && !IsTakenAlong(level.RecommendedBooster))
            Tell("level {0}: nobody can take a {1} along", number,
                 Engine::EnumName(level.RecommendedBooster));
    }

    const KitchenBalance& _kitchen;
    Mistakes _mistakes;
};

}  // namespace

Mistakes MistakesIn(const Tarvik::IConfig& config, const DefsConfig& defs) {
    Mistakes mistakes;
    if (auto* kitchen = dynamic_cast<const KitchenBalanceConfig*>(&config)) {
        if (!kitchen->KitchenBalance) return {"there is no kitchen"};
        return KitchenCheck(*kitchen->KitchenBalance).Run();
    }
    if (auto* catalogue = dynamic_cast<const PurchasesConfig*>(&config))
        return MistakesInCatalogue(*catalogue, defs);
    if (auto* shows = dynamic_cast<const StrikeEventConfig*>(&config))
        for (const StrikeBalanceInfo& show : shows->Balances)
            for (const StrikeLevelInfo& round : show.Levels)
                if (round.Level.TargetInfo && KeepsCharcoal(*round.Level.TargetInfo))
                    mistakes.push_back(Format("{0}, round {1}: what burns may not be thrown away", show.Id,
                                              round.Level.Id.LevelIndex + 1));
    if (dynamic_cast<const DefsConfig*>(&config) && defs.Autobalance)
        for (const std::string& name : AutobalanceInfoProvider(&*defs.Autobalance, nullptr).UnsetFields())
            mistakes.push_back("autobalance: nobody sets " + name);
    return mistakes;
}

}  // namespace Zadodir
