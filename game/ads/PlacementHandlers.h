// What a watched advert is good for, where that is more than an answer to whoever asked for it.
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

// The shop's chest.
class SponsorRewardPlacementHandler final : public IAdPlacementHandler {
public:
    Engine::DateTime UnlockedTime() const;  // the first moment of all while it isn't
    bool IsWaitingNextLevelChestRv() const;
    // Presents what is due, and then the shop again, which is told of it.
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

// An upgrade that is on its way comes sooner.
class UpgradeSkipPlacementHandler final : public IAdPlacementHandler {
public:
    bool IsUpgradeSkipFeatureAvailable() const;
    void OnUpgradeSkipAdComplete(const std::string& upgradeName, bool success);
};

// More coins for a won level.
class DoubleRewardPlacementHandler final : public IAdPlacementHandler {
public:
    bool CanUseReward() const;
    void OnDoubleRewardAdComplete(bool success, int32_t addCurrencyAmount);
};

// A gift among the room's tasks.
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
    void OnTaskCardAdItemSetup() { ChangeTaskRewardItemState(State::Attention); }  // a task's card shows it
    void OnTaskAdItemShown() { ChangeTaskRewardItemState(State::Shown); }          // the list does
    void OnTaskWindowRewardAdComplete(bool success);

    void Init() override;
    void DeInit() override;

private:
    void CheckTaskRewardItemState();

    Tarvik::IntervalAsyncUpdater _updater;
};

}  // namespace Zadodir
