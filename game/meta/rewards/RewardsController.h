// Saves the rewards that are due to the player until they are credited:
//
//     rewards.ReceiveRewards(infos, "room_task");   // due from now on
//     holder->Init(rewards.ReceiveRewards(false));  // credited and shown
#pragma once

#include <set>

#include "framework/bundles/SharedAsset.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/rewards/RewardItem.h"

namespace Zadodir {

class CurrencyRewardItem;
class RewardAssetsHolder;

class RewardsControllerState final : public BaseState {
public:
    std::vector<RewardItemInfo> RewardItemsData;  // the rewards that are due
    int32_t GivenCount = 0;                       // how many rewards were ever due

    static void Describe(Engine::Fields<RewardsControllerState>& f);
};

class RewardsController final : public StateControllerOf<RewardsControllerState, BaseState> {
public:
    using Items = std::vector<std::shared_ptr<RewardItem>>;
    using Assets = std::shared_ptr<const Zadodir::RewardAssetsHolder>;

    explicit RewardsController(GameState& owner);
    ~RewardsController() override;

    // ---- Conversion from configs
    // Null if the game can't grant this type of reward.
    static std::shared_ptr<RewardItem> ConvertRewardInfoToRewardItem(const RewardItemInfo& info,
                                                                     const std::string& source = "other");
    static std::shared_ptr<CurrencyRewardItem> ConvertRewardCurrency(const RewardItem& item);
    // Leaves out rewards that the player can't get, such as a second `NoAds`.
    Items ConvertRewardInfosToRewardItems(const std::vector<RewardItemInfo>& infos, const std::string& source,
                                          DifficultyGrade grade = DifficultyGrade::Normal) const;

    // ---- Granting
    void ReceiveRewards(const Items& items);
    void ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source);
    // Credits due rewards, and returns those that were credited: bought ones if `purchased` is true, else
    // earned ones.
    Items ReceiveRewards(bool purchased);
    bool HasUncollectedRewards(bool purchasedRewards) const;

    // ---- Pictures
    const Assets& RewardAssetsHolder() const { return _assets; }  // null until the pictures are loaded
    // Resolves with null if the pictures can't be loaded.
    Engine::Promise<Assets> LoadAssets();

    void PostInit() override;

private:
    void MakeDue(const RewardItemInfo& info);
    bool TryCredit(RewardItem& item);

    Tarvik::SharedAsset<Zadodir::RewardAssetsHolder> _assetsBundle{"rewards", "RewardAssetsHolder"};
    Assets _assets;
    std::set<RewardItemType> _reported;  // types that were logged because they couldn't be credited
};

}  // namespace Zadodir
