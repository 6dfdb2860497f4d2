#include "game/meta/shop/windows/BoosterShopItem.h"

#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/HintView.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void BoosterShopItem::Describe(Engine::Fields<BoosterShopItem>& f) {
    f.Base<BaseShopItem>();
    PARTS(f, HardPriceButtonView, BoosterView, Header, Description, Amount);
    f.Value("AmountView", &BoosterShopItem::AmountView);
    f.Value("DescriptionHint", &BoosterShopItem::DescriptionHint);
    f.Value("HintIcon", &BoosterShopItem::HintIcon);
}

void BoosterShopItem::Init(BoosterType boosterType, BuyFinishAction buyFinishAction, bool fromShopWindow,
                           bool momentOfNeed) {
    auto boosters = BoosterManager::Instance();
    if (!boosters) return;
    _boosterType = boosterType;
    _buyFinishAction = std::move(buyFinishAction);
    _fromShopWindow = fromShopWindow;
    _momentOfNeed = momentOfNeed;

    BoosterView->SetupDefaultView(boosterType);
    BoosterView->Show();
    SetupBuyButton();
    const std::string texts = "Windows.ShopWindow.Boosters." + Engine::EnumName(boosterType);
    Header->SetupId(texts + ".Name");
    Amount->SetupText("x" + std::to_string(boosters->GetBoosterPackCount(boosterType, momentOfNeed)));
    Description->SetupId(texts + ".Description");
    if (AmountView) AmountView->InitView(boosterType);
    if (HintIcon && DescriptionHint) {
        DescriptionHint->Init();
        HintIcon->RemoveAllAndAddListener({this, &BoosterShopItem::ShowHint});
    }
}

void BoosterShopItem::DeInit() {
    BuyButton->RemoveAllListeners();
    if (HintIcon) HintIcon->RemoveAllListeners();
    _buyFinishAction = {};
}

void BoosterShopItem::ShowHint() {
    DescriptionHint->Show();
}

void BoosterShopItem::SetupBuyButton() {
    auto boosters = BoosterManager::Instance();
    if (!boosters) return;
    HardPriceButtonView->Setup(boosters->GetBoosterPackPrice(_boosterType, _momentOfNeed));
    BuyButton->RemoveAllAndAddListener({this, &BoosterShopItem::OnBuy});
}

void BoosterShopItem::TryBuyBoosters(BoosterType boosterType) {
    auto boosters = BoosterManager::Instance();
    auto wallet = CurrencyManager::Instance();
    if (!boosters || !wallet) return;
    const int32_t price = boosters->GetBoosterPackPrice(boosterType, _momentOfNeed);
    const int32_t parts = boosters->GetBoosterPartsAmountToBuy(boosterType, _momentOfNeed);
    RewardItemInfo pack;
    pack.Name = Engine::EnumName(boosterType);
    pack.Type = RewardItemType::Booster;
    pack.Value = parts;
    pack.Purchased = true;
    bool isBought;
    {
        UnsaveGroup purchase = GameState::Instance().BeginGroupSave();
        int32_t missing = 0;
        isBought = wallet->TrySpendCurrency(CurrencyType::Hard, price, missing, "boost");
        if (isBought && _fromShopWindow)
            GameState::Instance().Get<RewardsController>().ReceiveRewards({pack}, "other");
        else if (isBought)
            GameState::Instance().Get<BoostersController>().AddBoosterParts(boosterType, parts, "shop");
    }
    if (isBought)
        Tarvik::EventManager::Fire(
            AnalyticsEvent{"purchase_boost",
                           {{"spent_hard", price},
                            {"added_boosts_in_hard", price},
                            {"reason", "purchase_boost"},
                            {"added_boosts_" + AnalyticsHelper::BoosterTypeToPropertyName(boosterType),
                             GameState::Instance().Get<BoostersController>().BoosterPartsToBoosterCount(
                                 boosterType, parts)}}});
    if (BuyFinishAction finished = _buyFinishAction) finished(boosterType, isBought);
}

}  // namespace Zadodir
