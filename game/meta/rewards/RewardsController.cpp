#include "game/meta/rewards/RewardsController.h"

#include <limits>

#include "game/ads/AdvertisementController.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/rewards/RewardAssetsHolder.h"
#include "game/meta/rewards/RewardItems.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::Log;
using Items = RewardsController::Items;

void RewardsControllerState::Describe(Engine::Fields<RewardsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("RewardItemsData", &RewardsControllerState::RewardItemsData);
    f.Value("GivenCount", &RewardsControllerState::GivenCount);
}

RewardsController::RewardsController(GameState& owner) : StateControllerOf(owner) {}
RewardsController::~RewardsController() = default;

// ---- Conversion from configs -------------------------------------------------------------------------

template <class T>
static std::shared_ptr<RewardItem> Make(const RewardItemInfo& info) {
    return std::make_shared<T>(info);
}

std::shared_ptr<RewardItem> RewardsController::ConvertRewardInfoToRewardItem(const RewardItemInfo& info,
                                                                             const std::string& source) {
    using enum RewardItemType;
    static const std::map<RewardItemType, std::shared_ptr<RewardItem> (*)(const RewardItemInfo&)> kinds{
        {Booster, Make<BoosterRewardItem>},         {UpgradePoint, Make<TaskPointRewardItem>},
        {Currency, Make<CurrencyRewardItem>},       {EndlessBooster, Make<EndlessBoosterRewardItem>},
        {Energy, Make<EnergyRewardItem>},           {EndlessEnergy, Make<EndlessEnergyRewardItem>},
        {Avatar, Make<AvatarRewardItem>},           {NoAds, Make<NoAdsRewardItem>},
        {AvatarFrame, Make<AvatarFrameRewardItem>}, {Visitor, Make<VisitorRewardItem>},
        {BlogXp, Make<BlogXpRewardItem>},
    };
    auto kind = kinds.find(info.Type);
    if (kind == kinds.end()) return nullptr;
    std::shared_ptr<RewardItem> item = kind->second(info);
    item->Source = source;
    return item;
}

std::shared_ptr<CurrencyRewardItem> RewardsController::ConvertRewardCurrency(const RewardItem& item) {
    return item.Type() == RewardItemType::Currency ? std::make_shared<CurrencyRewardItem>(item.ItemInfo())
                                                   : nullptr;
}

Items RewardsController::ConvertRewardInfosToRewardItems(const std::vector<RewardItemInfo>& infos,
                                                         const std::string& source, DifficultyGrade) const {
    Items items;
    for (const RewardItemInfo& info : infos) {
        if (info.Type == RewardItemType::NoAds &&
            !Owner().Get<AdvertisementController>().IsAvailableAnyInterstitial())
            continue;
        if (auto item = ConvertRewardInfoToRewardItem(info, source)) items.push_back(std::move(item));
    }
    return items;
}

// ---- Granting ----------------------------------------------------------------------------------------

void RewardsController::MakeDue(const RewardItemInfo& info) {
    for (RewardItemInfo& due : State->RewardItemsData) {
        if (!due.IsEqualType(info) || due.Purchased != info.Purchased) continue;
        constexpr int64_t least = std::numeric_limits<int32_t>::min(),
                          most = std::numeric_limits<int32_t>::max();
        due.Value = static_cast<int32_t>(std::clamp(int64_t{due.Value} + info.Value, least, most));
        if (info.DifficultyGrade != DifficultyGrade::Easy && info.DifficultyGrade != DifficultyGrade::Normal)
            due.DifficultyGrade = info.DifficultyGrade;
        return;
    }
    State->RewardItemsData.push_back(info);
}

void RewardsController::ReceiveRewards(const Items& items) {
    if (items.empty()) return;
    for (const auto& item : items)
        if (item) MakeDue(item->ItemInfo());
    State->GivenCount += static_cast<int32_t>(items.size());
    Owner().Save(false);
}

void RewardsController::ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source) {
    ReceiveRewards(ConvertRewardInfosToRewardItems(infos, source));
}

bool RewardsController::HasUncollectedRewards(bool purchasedRewards) const {
    return std::ranges::any_of(State->RewardItemsData, [&](const RewardItemInfo& due) {
        return due.Purchased == purchasedRewards && ConvertRewardInfoToRewardItem(due);
    });
}

Items RewardsController::ReceiveRewards(bool purchased) {
    if (!HasUncollectedRewards(purchased)) return {};
    UnsaveGroup step = Owner().BeginGroupSave();
    // The rewards are removed before they are credited, because a listener may call this method again.
    std::vector<RewardItemInfo> due;
    std::erase_if(State->RewardItemsData, [&](const RewardItemInfo& info) {
        if (info.Purchased != purchased) return false;
        due.push_back(info);
        return true;
    });
    Items credited;
    for (const RewardItemInfo& info : due) {
        auto item = ConvertRewardInfoToRewardItem(info);
        if (item && !item->IsKnown())
            Log::TraceWarningFormat(GameLogTag::Reward, "Nobody knows what this is: {0}", item->ToString());
        else if (item && TryCredit(*item))
            credited.push_back(std::move(item));
        else
            MakeDue(info);
    }
    Owner().Get<BoostersController>().UnlockBoostsForReward(credited);
    return credited;
}

bool RewardsController::TryCredit(RewardItem& item) {
    try {
        if (item.ReceiveReward()) return true;
        if (_reported.insert(item.Type()).second)
            Log::TraceFormat(GameLogTag::Reward, "It stays due, nobody can credit it now: {0}",
                             item.ToString());
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    return false;
}

// ---- Pictures ----------------------------------------------------------------------------------------

void RewardsController::PostInit() {
    StateControllerOf::PostInit();
    LoadAssets();
}

Promise<RewardsController::Assets> RewardsController::LoadAssets() {
    if (_assets || !Tarvik::IBundlesLoader::Exists() || !Owner().Get<BundleController>().HasBundle("rewards"))
        return Promise<Assets>::Resolved(_assets);
    Promise<Assets> loaded;
    Engine::Ref<RewardsController> self = this;
    const auto keep = [self, loaded](const Assets& assets) {
        if (self) self->_assets = assets;
        loaded.Resolve(assets);
    };
    const auto giveUp = [loaded](const std::exception& failure) {
        Log::TraceWarningFormat(GameLogTag::Reward, "There are no pictures of rewards: {0}", failure.what());
        loaded.Resolve(nullptr);
    };
    _assetsBundle.Load().Then(keep).Catch(giveUp);
    return loaded;
}

}  // namespace Zadodir
