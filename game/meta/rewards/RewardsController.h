// Rewards on their way to the player. What is earned or bought is first due, which is saved, and is credited when a
// window shows it:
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
    std::vector<RewardItemInfo> RewardItemsData;  // what is due, in the order in which it came

    static void Describe(Engine::Fields<RewardsControllerState>& f);
};

class RewardsController final : public StateControllerOf<RewardsControllerState, BaseState> {
public:
    using Items = std::vector<std::shared_ptr<RewardItem>>;
    using Assets = std::shared_ptr<const Zadodir::RewardAssetsHolder>;

    explicit RewardsController(GameState& owner);
    ~RewardsController() override;

    // ---- From configs
    // None when nothing of that type can be given.
    static std::shared_ptr<RewardItem> ConvertRewardInfoToRewardItem(const RewardItemInfo& info,
                                                                     const std::string& source = "other");
    static std::shared_ptr<CurrencyRewardItem> ConvertRewardCurrency(const RewardItem& item);  // or none
    // Without those that would be of no use.
    Items ConvertRewardInfosToRewardItems(const std::vector<RewardItemInfo>& infos, const std::string& source,
                                          DifficultyGrade grade = DifficultyGrade::Normal) const;

    // ---- To the player
    void ReceiveRewards(const Items& items);
    void ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source);
    // Credits what is due, either all that was bought or all that was earned, and answers it. What can't be credited
    // now stays due; what has a name that says nothing is dropped.
    Items ReceiveRewards(bool purchased);
    bool HasUncollectedRewards(bool purchasedRewards) const;

    // ---- Their pictures
    const Assets& RewardAssetsHolder() const { return _assets; }  // none until they are loaded
    Engine::Promise<Assets> LoadAssets();                         // none when they can't be had

    void PostInit() override;

private:
    void MakeDue(const RewardItemInfo& info);
    bool TryCredit(RewardItem& item);  // false: it is still due

    Tarvik::SharedAsset<Zadodir::RewardAssetsHolder> _assetsBundle{"rewards", "RewardAssetsHolder"};
    Assets _assets;
    std::set<RewardItemType> _reported;  // that nobody could credit
};

}  // namespace Zadodir
