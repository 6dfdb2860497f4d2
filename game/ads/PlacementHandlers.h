// What players get for some adverts: the shop's chest, faster deliveries, more coins for a level, and a gift
// among the tasks.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/ads/AdvertisementController.h"

namespace Zadodir {

struct Window_Appear;
struct Window_TopWindowChanged;

class IAdPlacementHandler : public Engine::Referable {
public:
    virtual void Init() {}
    virtual void DeInit() {}
};

// The reward of the chest in the shop.
class SponsorRewardPlacementHandler final : public IAdPlacementHandler {
public:
    Engine::DateTime UnlockedTime() const;  // the earliest possible date while the chest is locked
    bool IsWaitingNextLevelChestRv() const;
    // Shows the reward and then opens the shop again, which calls `onShopWindowReopened`.
    void ShowShopAdRewardWindow(const Engine::Callback<>& onShopWindowReopened);
    void OnSponsorChestAdComplete(bool success);

    void Init() override;
    void DeInit() override;

private:
    void OnWindowAppear(const Window_Appear& e);
    void OnTopWindowChanged(const Window_TopWindowChanged& e);

    Engine::Callback<> _onShopWindowReopened;
    Tarvik::Subscriptions _subscriptions, _shopReopening;
};

// Shortens the delivery of an upgrade.
class UpgradeSkipPlacementHandler final : public IAdPlacementHandler {
public:
    bool IsUpgradeSkipFeatureAvailable() const;
    void OnUpgradeSkipAdComplete(const std::string& upgradeName, bool success);
};

// Adds coins for a won level.
class DoubleRewardPlacementHandler final : public IAdPlacementHandler {
public:
    bool CanUseReward() const;
    void OnDoubleRewardAdComplete(bool success, int32_t addCurrencyAmount);
};

// A gift in the list of the room's tasks.
class TaskWindowRewardPlacementHandler final : public IAdPlacementHandler {
public:
    using State = Zadodir::TaskRewardItemState;

    TaskWindowRewardPlacementHandler();

    Tarvik::EventBus<Engine::Ref<TaskWindowRewardPlacementHandler>> OnChangeTaskRewardItemState;

    bool IsPlacementActive() const;
    State TaskRewardItemState() const;
    bool IsPreAttention() const {
        return IsPlacementActive() && TaskRewardItemState() == State::PreAttention;
    }
    bool IsAttention() const { return IsPlacementActive() && TaskRewardItemState() == State::Attention; }
    void ChangeTaskRewardItemState(State newState);
    void OnTaskCardAdItemSetup() { ChangeTaskRewardItemState(State::Attention); }
    void OnTaskAdItemShown() { ChangeTaskRewardItemState(State::Shown); }
    void OnTaskWindowRewardAdComplete(bool success);

    void Init() override;
    void DeInit() override;

private:
    void CheckTaskRewardItemState();

    Tarvik::IntervalAsyncUpdater _updater;
};

}  // namespace Zadodir
