// Rewards on their way to the player. An earned or bought reward is first saved as due, and credited later,
// usually when a window shows it:
//
//     rewards.ReceiveRewards(infos, "room_task");
//     holder->Init(rewards.ReceiveRewards(false));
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
    std::vector<RewardItemInfo> RewardItemsData;  // the rewards that are due, the oldest first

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
    // Leaves out types that the game can't grant, and `NoAds` for players who have it already.
    Items ConvertRewardInfosToRewardItems(const std::vector<RewardItemInfo>& infos, const std::string& source,
                                          DifficultyGrade grade = DifficultyGrade::Normal) const;

    // ---- Granting
    void ReceiveRewards(const Items& items);
    void ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source);
    // Credits the rewards that are due, and returns them: the bought ones if `purchased` is set, else the
    // earned ones. A reward that can't be credited now stays due; one with an unknown name is dropped.
    Items ReceiveRewards(bool purchased);
    bool HasUncollectedRewards(bool purchasedRewards) const;

    // ---- Pictures
    const Assets& RewardAssetsHolder() const { return _assets; }  // null until they are loaded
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
