#include "game/meta/rewards/RewardsController.h"

#include "framework/utils/EnumFactory.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

std::shared_ptr<RewardItem> RewardsController::ConvertRewardInfoToRewardItem(
    const RewardItemInfo& info, const std::string& source) const {
    return std::make_shared<RewardItem>(info, source);
}

RewardsController::Items RewardsController::ConvertRewardInfosToRewardItems(
    const std::vector<RewardItemInfo>& infos, const std::string& source, DifficultyGrade) const {
    Items items;
    for (const RewardItemInfo& info : infos) items.push_back(ConvertRewardInfoToRewardItem(info, source));
    return items;
}

// Money counts at once; what else there is to win comes with the features that know it.
void RewardsController::ReceiveRewards(const Items& items) {
    for (const auto& item : items) {
        if (item->Type() != RewardItemType::Currency) continue;
        const CurrencyType currency =
            Tarvik::EnumFactory<CurrencyType>::Parse(item->Name(), CurrencyType::Unknown);
        if (currency != CurrencyType::Unknown)
            Owner().CurrencyController().AddCurrency(currency, item->Value(), item->Source);
    }
}

void RewardsController::ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source) {
    ReceiveRewards(ConvertRewardInfosToRewardItems(infos, source, DifficultyGrade::Normal));
}

}  // namespace Zadodir
