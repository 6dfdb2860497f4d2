#include "game/analytics/AnalyticsHelper.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

// NoOvercook is "no_overcook".
static std::string BoosterTypeToPropertyName(const std::string& name) {
    const auto type = Engine::ReadEnum<BoosterType>(name);
    std::string words;
    if (type == BoosterType::None)
        Tarvik::Log::TraceErrorFormat(GameLogTag::Analytics, "Unsupported booster type '{0}'", name);
    else
        for (const char letter : std::string(Engine::EnumName(type))) {
            const bool isCapital = letter >= 'A' && letter <= 'Z';
            if (isCapital && !words.empty()) words += '_';
            words += static_cast<char>(isCapital ? letter - 'A' + 'a' : letter);
        }
    return words;
}

static std::string KeyOf(const RewardItemInfo& reward) {
    switch (reward.Type) {
        case RewardItemType::Currency:
            return Engine::ReadEnum<CurrencyType>(reward.Name) == CurrencyType::Hard ? "added_hard"
                                                                                     : "added_soft";
        case RewardItemType::Booster:
            return "added_boosts_" + BoosterTypeToPropertyName(reward.Name);
        case RewardItemType::EndlessBooster:
            return "added_boosts_" + BoosterTypeToPropertyName(reward.Name) + "_endless";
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
    for (const RewardItemInfo& reward : rewards) {
        const std::string key = KeyOf(reward);
        if (key.empty()) continue;
        const AnalyticsEvent::Value* before = properties.Find(key);
        const bool isNamed = reward.Type == RewardItemType::Avatar ||
                             reward.Type == RewardItemType::AvatarFrame ||
                             reward.Type == RewardItemType::Visitor;
        if (isNamed)
            properties.Set(key, before ? std::get<std::string>(*before) + "," + reward.Name : reward.Name);
        else
            properties.Set(key, (before ? std::get<int32_t>(*before) : 0) + reward.Value);
    }
}

}  // namespace Zadodir
