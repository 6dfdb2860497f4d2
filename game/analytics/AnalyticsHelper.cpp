#include "game/analytics/AnalyticsHelper.h"

#include "framework/logger/Log.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/DefsConfig.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

std::string AnalyticsHelper::BoosterTypeToPropertyName(BoosterType type) {
    std::string words;
    if (type == BoosterType::None) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Analytics, "Unsupported booster type '{0}'",
                                      Engine::EnumName(type));
        return words;
    }
    for (const char letter : Engine::EnumName(type)) {
        const bool isCapital = letter >= 'A' && letter <= 'Z';
        if (isCapital && !words.empty()) words += '_';
        words += static_cast<char>(isCapital ? letter - 'A' + 'a' : letter);
    }
    return words;
}

static std::string BoosterOf(const RewardItemInfo& reward) {
    return AnalyticsHelper::BoosterTypeToPropertyName(Engine::ReadEnum<BoosterType>(reward.Name));
}

static std::string KeyOf(const RewardItemInfo& reward) {
    switch (reward.Type) {
        case RewardItemType::Currency:
            return Engine::ReadEnum<CurrencyType>(reward.Name) == CurrencyType::Hard ? "added_hard"
                                                                                     : "added_soft";
        case RewardItemType::Booster:
            return "added_boosts_" + BoosterOf(reward);
        case RewardItemType::EndlessBooster:
            return "added_boosts_" + BoosterOf(reward) + "_endless";
        case RewardItemType::Energy:
            return "added_energy";
        case RewardItemType::EndlessEnergy:
            return "added_energy_endless";
        case RewardItemType::UpgradePoint:
            return "added_stars";
        case RewardItemType::BlogXp:
            return "added_blog_xp";
        case RewardItemType::Avatar:
            return "added_avatars";
        case RewardItemType::AvatarFrame:
            return "added_avatar_frames";
        case RewardItemType::Visitor:
            return "added_visitors";
        default:
            return {};
    }
}

void AnalyticsHelper::LogRewardToProps(Properties& properties, const std::vector<RewardItemInfo>& rewards) {
    using Names = std::vector<std::string>;
    for (const RewardItemInfo& reward : rewards) {
        const std::string key = KeyOf(reward);
        const bool isNamed = reward.Type == RewardItemType::Avatar ||
                             reward.Type == RewardItemType::AvatarFrame ||
                             reward.Type == RewardItemType::Visitor;
        if (key.empty() || (isNamed && reward.Name.empty())) continue;
        AnalyticsEvent::Value& value = properties[key];
        if (isNamed) {
            if (!std::holds_alternative<Names>(value)) value = Names();
            std::get<Names>(value).push_back(reward.Name);
        } else {
            const int32_t* before = std::get_if<int32_t>(&value);
            value = (before ? *before : 0) + reward.Value;
        }
    }
}

AnalyticsEvent AnalyticsHelper::SoftPurchased(const SoftPackageInfo& package) {
    return {"purchase_soft",
            {{"spent_hard", package.Price}, {"added_soft", package.Amount}, {"reason", "purchase_soft"}}};
}

float AnalyticsHelper::GetUpgradesPart(const LevelId& level, bool isEfficiency) {
    if (!LevelId::CheckLevelValid(level, false)) return 0;
    GameState& game = GameState::Instance();
    int32_t levels = 0, bought = 0;
    for (const auto& upgrade : game.Get<KitchenController>().GetUpgradableUpgrades(level)) {
        if (upgrade->IsEfficiencyUpgrade() != isEfficiency) continue;
        levels += static_cast<int32_t>(upgrade->Levels.size());
        bought += std::max(0, game.Get<UpgradesController>().GetUpgradeLevel(upgrade->Name, level));
    }
    return levels > 0 ? static_cast<float>(bought) / static_cast<float>(levels) : 0;
}

}  // namespace Zadodir
