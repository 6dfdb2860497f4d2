#include "game/meta/shop/windows/ShopAdItems.h"

#include "engine/graphics/Sprite.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/popups/PopupHandler.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

static constexpr auto Chest = AdPlacementType::SponsorChest;

// In the publisher's channel "partner", the shop sells nothing for adverts.
static bool HasAdverts() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    return publisher && !publisher->GetChannel("partner");
}
bool ShopAdView::IsOffered() {
    return HasAdverts() && AdvertisementManager::Instance() &&
           AdvertisementManager::Instance()->IsPlacementAvailable(Chest);
}

// ---- Gems and coins ----------------------------------------------------------------------------------

void ShopAdItem::Describe(Engine::Fields<ShopAdItem>& f) {
    PARTS(f, AdButton, AdText);
    f.Value("kind", &ShopAdItem::Kind);
    f.Value("ad_count", &ShopAdItem::AdCount);
}

void ShopAdItem::InitData(const SharedPurchase& info, const SharedOffer& specialOfferInfo) {
    _info = info;
    _offer = specialOfferInfo;
    AdButton->Owner().SetActive(false);
    if (!info) return AdButton->RemoveAllListeners();
    AdButton->RemoveAllAndAddListener({this, &ShopAdItem::OnAdClick});
    ShowAdButton();
    Adverts().Refresh({this, &ShopAdItem::ShowAdButton});
}

void ShopAdItem::ShowAdButton() {
    if (!_info) return;
    const bool isOffered = HasAdverts() && Adverts().IsOffered();
    Owner().SetActive(isOffered);
    AdButton->Owner().SetActive(isOffered);
    AdText->SetupText(Adverts().Left());
}

void ShopAdItem::OnAdClick() {
    if (!_info) return;
    // `pay` doesn't use this card, which may be gone after the advert.
    const auto pay = [name = _info->Name, offer = _offer ? _offer->Name : ""] {
        return GameState::Instance().Get<PurchasesController>().ProcessPurchase(name, offer, {}, true);
    };
    Adverts().Watch(pay, {this, &ShopAdItem::ShowAdButton});
}

// ---- The chest ---------------------------------------------------------------------------------------

void ShopAdView::Describe(Engine::Fields<ShopAdView>& f) {
    f.Base<BaseShopItem>();
    PARTS(f, PackImage, Count, AdIcon, Free, RewardEffect);
    f.List("chests", &ShopAdView::AdPackSprites).Required();
}

void ShopAdView::Init() {
    if (!IsOffered()) return Owner().SetActive(false);
    _isOnShelf = true;
    _subscriptions.When(GameState::Instance().Get<AdvertisementController>().OnResetDayInfo, this,
                        &ShopAdView::Refresh);
    _subscriptions.When<Tutorial_Complete>(this, &ShopAdView::ShowButton);
    BuyButton->RemoveAllAndAddListener({this, &ShopAdView::OnWatchAdClick});
    Refresh();
}

void ShopAdView::DeInit() {
    BuyButton->RemoveAllListeners();
    RewardEffect->SetActive(false);
    _subscriptions.End();
    _isOnShelf = false;
}

void ShopAdView::Refresh() {
    if (!_isOnShelf || !IsOffered()) return Owner().SetActive(false);
    const Ref<AdvertisementManager> adverts = AdvertisementManager::Instance();
    _reward = adverts->GetPlaceReward(Chest);
    const int32_t level = adverts->GetRemainingAdCount(Chest) != 0 ? adverts->GetCurrentLevel(Chest) : 0;
    const auto last = static_cast<int32_t>(AdPackSprites.size()) - 1;
    PackImage->SetupSprite(AdPackSprites[static_cast<size_t>(std::clamp(level, 0, last))]);
    ShowButton();
    Chests().Refresh({this, &ShopAdView::ShowButton});
}

// The chest is free during a tutorial.
void ShopAdView::ShowButton() {
    if (!_isOnShelf) return;
    const bool isPresent = PopupHandler::TutorialActive();
    const bool isReady = Chests().IsOffered() && !_reward.empty();
    Count->SetupText(Chests().Left());
    AdIcon->SetActive(!isPresent);
    Free->SetActive(isPresent);
    Owner().SetActive(isReady || isPresent);
}

void ShopAdView::OnWatchAdClick() {
    if (!AdvertisementManager::Instance()) return Owner().SetActive(false);
    const auto pay = [self = Ref<ShopAdView>(this), reward = _reward] { return Reward(self, reward); };
    if (PopupHandler::TutorialActive())
        pay();
    else
        Chests().Watch(pay, {this, &ShopAdView::ShowButton});
}

bool ShopAdView::Reward(const Ref<ShopAdView>& view, const std::vector<RewardItemInfo>& reward) {
    if (reward.empty()) return false;
    GameState::Instance().Get<RewardsController>().ReceiveRewards(reward, "other");
    const auto shop =
        AdvertisementManager::Instance()
            ? AdvertisementManager::Instance()->GetPlacementHandler<SponsorRewardPlacementHandler>()
            : nullptr;
    const auto isBack = [view] {
        if (view) view->OnPlayerRewarded();
    };
    if (shop) shop->ShowShopAdRewardWindow(isBack);
    return true;
}

void ShopAdView::OnPlayerRewarded() {
    Refresh();
    RewardEffect->SetActive(true);
}

}  // namespace Zadodir
