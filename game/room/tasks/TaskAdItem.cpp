#include "game/room/tasks/TaskAdItem.h"

#include "engine/ui/Button.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemView.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Tarvik::Log;

void TaskAdItem::Describe(Engine::Fields<TaskAdItem>& f) {
    PARTS(f, AdButton, RewardItemView, Count);
    f.Value("Later", &TaskAdItem::Later);
    f.Value("ad_count", &TaskAdItem::AdCount);
}

void TaskAdItem::Setup() {
    const auto publisher = VelkManager::Instance();
    const auto adverts = AdvertisementManager::Instance();
    const bool isOffered = publisher && adverts && !publisher->GetChannel("partner") &&
                           adverts->IsPlacementAvailable(AdPlacementType::TaskWindowReward);
    Owner().SetActive(isOffered);
    if (!isOffered) return;
    AdButton->RemoveAllAndAddListener({this, &TaskAdItem::OnClick});
    // The button ignores taps just after it has appeared: they may have been meant for another card.
    AdButton->Get<TapGuard>()->GuardsAnything = true;
    _subscriptions.End();
    // The next advert may bring another gift.
    _subscriptions.When<AdvertisementWatched>(this, &TaskAdItem::UpdateView);
    UpdateView();
    if (auto gift = adverts->GetPlacementHandler<TaskWindowRewardPlacementHandler>())
        gift->OnTaskAdItemShown();
    ShowAdverts();
    Adverts().Refresh({this, &TaskAdItem::ShowAdverts});
}

static std::vector<RewardItemInfo> Gift() {
    const auto adverts = AdvertisementManager::Instance();
    return adverts ? adverts->GetPlaceReward(AdPlacementType::TaskWindowReward)
                   : std::vector<RewardItemInfo>();
}

void TaskAdItem::UpdateView() {
    const std::vector<RewardItemInfo> rewards = Gift();
    const auto item = rewards.empty()
                          ? nullptr
                          : GameState::Instance().Get<RewardsController>().ConvertRewardInfoToRewardItem(
                                rewards.front(), "other");
    if (item) return RewardItemView->Init(item);
    RewardItemView->Hide();
    Log::TraceErrorFormat(GameLogTag::Window, "TaskAdItem.UpdateView: {0} is null",
                          rewards.empty() ? "RewardInfo" : "RewardItem");
}

void TaskAdItem::ShowAdverts() {
    const bool canWatch = Adverts().IsOffered() && !Gift().empty();
    Count->SetupText(Adverts().Left());
    SetActive(AdButton, canWatch);
    if (Later) Later->SetActive(!canWatch);
}

// The gift is granted even if the window has closed during the advert.
void TaskAdItem::OnClick() {
    const auto pay = [] {
        const auto adverts = AdvertisementManager::Instance();
        if (adverts) adverts->TryRequestAd_TaskWindowReward({});
        return adverts.IsAlive();
    };
    Adverts().Watch(pay, {this, &TaskAdItem::ShowAdverts});
}

void TaskAdItem::SetInteractable(bool interactable) {
    AdButton->Button()->SetInteractable(interactable);
}

void TaskAdItem::DeInit() {
    AdButton->RemoveAllListeners();
    _subscriptions.End();
}

}  // namespace Zadodir
