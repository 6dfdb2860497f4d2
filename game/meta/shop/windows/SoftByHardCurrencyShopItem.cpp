#include "game/meta/shop/windows/SoftByHardCurrencyShopItem.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/meta/shop/windows/ShopItem.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

void SoftByHardCurrencyShopItem::Describe(Engine::Fields<SoftByHardCurrencyShopItem>& f) {
    f.Base<BaseShopItem>();
    PARTS(f, CurrencyText, CurrencyImage, HardPriceButtonView);
}

void SoftByHardCurrencyShopItem::Init(const SoftPackageInfo& packageInfo, BuyFinishAction buyFinishAction) {
    _softPackageInfo = packageInfo;
    _buyFinishAction = std::move(buyFinishAction);
    CurrencyText->SetText(std::string(TextFormatHelper::Coin) + " {0}", packageInfo.Amount);
    SetupCurrencyImage(packageInfo.Image);
    HardPriceButtonView->Setup(packageInfo.Price);
    BuyButton->RemoveAllAndAddListener({this, &SoftByHardCurrencyShopItem::OnBuy});
}

void SoftByHardCurrencyShopItem::DeInit() {
    CurrencyImage->Image()->SetEnabled(false);
    BuyButton->RemoveAllListeners();
    _softPackageInfo.reset();
    _buyFinishAction = {};
}

void SoftByHardCurrencyShopItem::SetupCurrencyImage(const std::string& image) {
    CurrencyImage->Image()->SetEnabled(false);
    const auto purchases = PurchaseManager::Instance();
    if (!purchases) return;
    const Engine::Ref<SoftByHardCurrencyShopItem> self = this;
    const auto show = [self, image](const PurchaseManager::Sprite& sprite) {
        if (!self || !sprite || !self->_softPackageInfo || self->_softPackageInfo->Image != image) return;
        self->CurrencyImage->SetupSprite(sprite, true);
        self->CurrencyImage->Image()->SetEnabled(true);
    };
    purchases->GetShopSprite(image).Then(show);
}

void SoftByHardCurrencyShopItem::OnBuy() {
    if (!_softPackageInfo) return;
    const SoftPackageInfo package = *_softPackageInfo;
    const BuyFinishAction finished = _buyFinishAction;
    const bool isBought = TryBuySoftCurrency(package);
    if (finished) finished(package, isBought);
}

bool SoftByHardCurrencyShopItem::TryBuySoftCurrency(const SoftPackageInfo& packageInfo) {
    const auto wallet = CurrencyManager::Instance();
    if (!wallet) return false;
    {
        const UnsaveGroup purchase;
        int32_t missing = 0;
        if (!wallet->TrySpendCurrency(CurrencyType::Hard, packageInfo.Price, missing, "shop_spend"))
            return false;
        RewardItemInfo coins;
        coins.Name = Engine::EnumName(CurrencyType::Soft);
        coins.Type = RewardItemType::Currency;
        coins.Value = packageInfo.Amount;
        coins.Purchased = true;
        GameState::Instance().Get<RewardsController>().ReceiveRewards({coins}, "other");
    }
    Tarvik::EventManager::Fire(AnalyticsHelper::SoftPurchased(packageInfo));
    return true;
}

}  // namespace Zadodir
