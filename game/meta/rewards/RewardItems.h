// A class for each kind of reward, which finds the reward's picture and gives the reward to the player.
#pragma once

#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/meta/rewards/RewardItem.h"

namespace Zadodir {

// Parts of a booster. A certain number of them makes a whole one.
class BoosterRewardItem final : public RewardItem {
public:
    explicit BoosterRewardItem(RewardItemInfo info);

    const Zadodir::BoosterType BoosterType;
    const bool IsFullBooster;  // true if the parts make whole boosters without a remainder

    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override { return BoosterType != Zadodir::BoosterType::None; }
    bool ReceiveReward() override;
};

// Makes a booster free to use for some minutes.
class EndlessBoosterRewardItem final : public RewardItem {
public:
    explicit EndlessBoosterRewardItem(RewardItemInfo info);

    const Zadodir::BoosterType BoosterType;

    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override { return BoosterType != Zadodir::BoosterType::None; }
    bool ReceiveReward() override;
};

class CurrencyRewardItem final : public RewardItem {
public:
    explicit CurrencyRewardItem(RewardItemInfo info);

    const Zadodir::CurrencyType CurrencyType;

    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override { return CurrencyType != Zadodir::CurrencyType::Unknown; }
    bool ReceiveReward() override;
};

// Stars for the tasks of a restaurant.
class TaskPointRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override { return !Name().empty(); }
    bool ReceiveReward() override;
};

class EnergyRewardItem : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool ReceiveReward() override;
};

// Makes levels cost no energy for some minutes.
class EndlessEnergyRewardItem final : public EnergyRewardItem {
public:
    using EnergyRewardItem::EnergyRewardItem;
    bool ReceiveReward() override;
};

class AvatarRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override;
    bool ReceiveReward() override;
};

class AvatarFrameRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override;
    bool ReceiveReward() override;
};

class NoAdsRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool ReceiveReward() override;
};

class VisitorRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool IsKnown() const override { return !Name().empty(); }
    bool ReceiveReward() override;
};

class BlogXpRewardItem final : public RewardItem {
public:
    using RewardItem::RewardItem;
    Engine::Promise<Icon> Sprite() const override;
    bool ReceiveReward() override;
};

// A placeholder for views that need a reward but show something else, such as an event's progress.
class FakeRewardItem final : public RewardItem {
public:
    explicit FakeRewardItem(RewardItemInfo info = {}) : RewardItem(std::move(info)) {}
    Engine::Promise<Icon> Sprite() const override { return {}; }
    bool ReceiveReward() override { return true; }
};

}  // namespace Zadodir
