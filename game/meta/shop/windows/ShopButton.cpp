#include "game/meta/shop/windows/ShopButton.h"

#include "game/ads/AdvertisementManager.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/meta/shop/windows/ShopWindow.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

// ---- The button --------------------------------------------------------------------------------------

void ShopButton::Init() {
    BaseLayoutElementUI::Init();
    Get<ButtonWrapper>()->RemoveAllAndAddListener({this, [] { OnClick(); }});
}

void ShopButton::OnClick() {
    TellPublisher("self_button_click", {{"buybox_click", ""}});
    if (const Ref<CurrencyManager> wallet = CurrencyManager::Instance())
        wallet->ShowCurrencyStoreWindow(CurrencyType::Prestige, -1);
}

// ---- The mark ----------------------------------------------------------------------------------------

void ShopWindowAttention::Describe(Engine::Fields<ShopWindowAttention>& f) {
    PARTS(f, Mark);
}

void ShopWindowAttention::Created() {
    ShopAdView::Chests().Refresh({});
    _asyncUpdater.Start();
    _subscriptions.When(GameState::Instance().Get<AdvertisementController>().OnResetDayInfo, this,
                        &ShopWindowAttention::ResetAttentionInfo);
    _subscriptions.When<Window_Show>(this, &ShopWindowAttention::OnShopWindowShown);
    _subscriptions.When<Window_Hide>(this, &ShopWindowAttention::OnShopWindowHidden);
}
void ShopWindowAttention::ResetAttentionInfo() {
    _lastShownRewardLevel = NothingShown;
    ShopAdView::Chests().Refresh({});  // checks whether a new day has brought more chests
}

void ShopWindowAttention::Init() {
    Mark->SetActive(ShopAdView::IsOffered() && ShopAdView::Chests().IsOffered() &&
                    AdvertisementManager::Instance()->GetCurrentLevel(AdPlacementType::SponsorChest) !=
                        _lastShownRewardLevel);
}

void ShopWindowAttention::OnShopWindowShown(const Window_Show& e) {
    if (!e.WindowController || !e.WindowController->Get<ShopWindow>()) return;
    Mark->SetActive(false);
    _asyncUpdater.Stop();
}

// Remembers the present chest as seen. If none is offered now, the next one counts as new.
void ShopWindowAttention::OnShopWindowHidden(const Window_Hide& e) {
    if (!e.WindowController || !e.WindowController->Get<ShopWindow>()) return;
    _lastShownRewardLevel = NothingShown;
    if (const Ref<AdvertisementManager> adverts = AdvertisementManager::Instance())
        _lastShownRewardLevel =
            adverts->GetCurrentLevel(AdPlacementType::SponsorChest) - (ShopAdView::IsOffered() ? 0 : 1);
    _asyncUpdater.Start();
}

// ---- PlaceholderHudButton

void PlaceholderHudButton::Describe(Engine::Fields<PlaceholderHudButton>& f) {
    f.Base<BaseUI>();
    PARTS(f, Button);
    f.Value("TimerText", &PlaceholderHudButton::TimerText);
}

void PlaceholderHudButton::Init() {
    BaseLayoutElementUI::Init();
    Button->RemoveAllListeners();
    _subscriptions.When<Purchase_Finished>(this, &PlaceholderHudButton::OnPurchaseMade);
    Show(true);
}
void PlaceholderHudButton::Show(bool force) {
    Owner().SetActive(true);
    BaseLayoutElementUI::Show(force);
}
void PlaceholderHudButton::OnVisibleChanged() {
    BaseLayoutElementUI::OnVisibleChanged();
    Owner().SetActive(IsShown());
}

}  // namespace Zadodir
