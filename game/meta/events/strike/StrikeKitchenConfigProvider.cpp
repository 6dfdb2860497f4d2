#include "game/meta/events/strike/StrikeKitchenConfigProvider.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/meta/events/strike/StrikeEventController.h"

namespace Zadodir {

static constexpr int32_t Never = 999;

// Recommends the upgrades that the event lends for `eventLevel`, and locks all others.
static void ModifyUpgrades(KitchenBalance& kitchen, const StrikeBalanceInfo& balance, int32_t eventLevel) {
    if (!kitchen.UpgradesInfo || eventLevel >= static_cast<int32_t>(balance.Levels.size())) return;
    const StrikeLevelInfo& level = balance.Levels[static_cast<size_t>(eventLevel)];
    for (UpgradeInfo& upgrade : kitchen.UpgradesInfo->Upgrades) {
        const LevelUpgradeInfo* lent = level.GetUpgradeByName(upgrade.Name);
        upgrade.ShowBadge = false;
        upgrade.OpenLevel = lent ? 0 : Never;
        for (int32_t i = 0; i <= upgrade.MaxLevel(); ++i)
            upgrade.Levels[static_cast<size_t>(i)].RecommendationLevel = !lent || i > lent->Level ? Never
                                                                         : i == lent->Level
                                                                             ? eventLevel
                                                                             : std::max(eventLevel - 1, 0);
    }
}

std::shared_ptr<KitchenBalance> StrikeKitchenConfigProvider::LoadConfig(
    const StrikeBalanceInfo& balance) const {
    const auto normal = _normalProvider->TryGetConfig(balance.EpisodeName);
    if (!normal) return nullptr;
    auto kitchen = std::make_shared<KitchenBalance>(*normal);
    kitchen->Levels.clear();
    for (const StrikeLevelInfo& level : balance.Levels) kitchen->Levels.push_back(level.Level);
    return kitchen;
}

// For a `name` without a balance in the config, uses the balance of the running event.
std::shared_ptr<const KitchenBalance> StrikeKitchenConfigProvider::TryGetConfig(const std::string& name) {
    const StrikeEventController& event = GameState::Instance().Get<StrikeEventController>();
    StrikeEventController::Balance balance = event.GetCurrentEventBalance();
    if (!balance || name != balance->EpisodeName)
        if (const auto others = event.GetBalancesForEpisode(name); !others.empty()) balance = others.front();
    if (!balance) return nullptr;

    const int32_t progress = event.CurrentProgress();
    Kitchen& known = _loadedConfigs[balance->Id];
    if (known.Config && known.Progress == progress) return known.Config;
    const auto kitchen =
        known.Config ? std::make_shared<KitchenBalance>(*known.Config) : LoadConfig(*balance);
    if (!kitchen) return nullptr;
    ModifyUpgrades(*kitchen, *balance, progress);
    known = {kitchen, progress};
    return kitchen;
}

}  // namespace Zadodir
