#include "game/meta/upgrades/windows/UpgradePanel.h"

#include "engine/graphics/Sprite.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

void UpgradePanel::Describe(Engine::Fields<UpgradePanel>& f) {
    PARTS(f, UpgradeTitle, UpgradeImage, PortionsView, StateChangeAnimation, UpgradeDeliveryTimer,
          UpgradePanelLevelIndicator, UpgradeButton, UpgradeDeliveryButtons, SoftPrice, HardPrice,
          FullUpgradeIndicator);
    f.List("values", &UpgradePanel::UpgradeValueViews);
    f.Value("DeliveryTime", &UpgradePanel::DeliveryTime);
    f.Value("UpgradeButtonImage", &UpgradePanel::UpgradeButtonImage);
    f.Value("payable_sprite", &UpgradePanel::PayableSprite);
    f.Value("lacking_sprite", &UpgradePanel::LackingSprite);
    f.Value("LevelView", &UpgradePanel::LevelView);
    f.Value("CurrentLevelText", &UpgradePanel::CurrentLevelText);
    f.Value("NextLevelText", &UpgradePanel::NextLevelText);
}

void UpgradePanel::Setup(const UpgradeManager::Info& info) {
    if (info != Info) SetActive(UpgradeDeliveryButtons, false);
    Info = info;
    UpgradeDeliveryTimer->Buttons = UpgradeDeliveryButtons;
    UpgradeDeliveryButtons->Setup(info);
    UpgradeDeliveryTimer->Setup(info);
    UpdatePanel();
    UpgradeButton->RemoveAllAndAddListener({this, &UpgradePanel::TryBuyUpgrade});
    _subscriptions.When<CurrencyChanged>(this, &UpgradePanel::ShowPrice);
}

void UpgradePanel::DeInit() {
    _subscriptions.End();
    StateChangeAnimation->SetupCompleteAction({});
    UpgradeDeliveryTimer->DeInit();
    UpgradeButton->RemoveAllListeners();
    UpgradeButton->Get<TapGuard>()->GuardsAnything = false;
    UpgradeDeliveryButtons->DeInit();
    Info = nullptr;
}

void UpgradePanel::UpdatePanel() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !Info) return;
    UpgradeTitle->SetupText(upgrades->GetLocaleUpgradeName(Info->Name));
    UpgradePanelLevelIndicator->Setup(Info);
    UpdateUpgradeImage();
    for (const Ref<UpgradeValueView>& view : UpgradeValueViews) view->Init(Info);
    UpgradeDeliveryTimer->ForceUpdate();

    const bool isMax = upgrades->IsMaxUpgradeLevel(Info->Name), delivers = upgrades->IsDelivering(Info->Name);
    // A second tap on the button that ends a delivery must not buy the next level.
    if (!delivers && !UpgradeButton->Owner().IsActiveSelf())
        UpgradeButton->Get<TapGuard>()->GuardsAnything = UpgradeDeliveryButtons->Owner().IsActiveSelf();
    SetActive(UpgradeButton, !isMax && !delivers);
    SetActive(UpgradeDeliveryButtons, !isMax && delivers);
    if (!isMax && delivers) UpgradeDeliveryButtons->UpdateAdView();
    ShowPrice();
    PortionsView->Setup(Info);
    FullUpgradeIndicator->SetActive(isMax);
    ShowPortions(isMax);
}

void UpgradePanel::ShowPrice() {
    if (!UpgradeManager::Instance() || !Info) return;
    const CurrencyPrice price = UpgradeManager::Instance()->GetUpgradePrice(Info);
    SoftPrice->SetupText(price.PriceSoft);
    SetActive(SoftPrice, price.PriceSoft > 0);
    HardPrice->SetupText(price.PriceHard);
    SetActive(HardPrice, price.PriceHard > 0);
    if (DeliveryTime)
        DeliveryTime->SetupText(GetTimeString(UpgradeManager::Instance()->GetDeliveryDuration(Info), 1));
    const auto wallet = CurrencyManager::Instance();
    if (!UpgradeButtonImage || !wallet) return;
    const bool isPayable = wallet->IsEnough(CurrencyType::Soft, price.PriceSoft) &&
                           wallet->IsEnough(CurrencyType::Hard, price.PriceHard);
    UpgradeButtonImage->SetupSprite(isPayable ? PayableSprite : LackingSprite);
}

void UpgradePanel::ShowPortions(bool isMax) {
    if (!LevelView || !CurrentLevelText || !NextLevelText) return;
    const int32_t now = UpgradeManager::Instance()->GetCurrentUpgradeLevelInfo(Info)->Portions;
    const int32_t next = UpgradeManager::Instance()->GetNextUpgradeLevelInfo(Info)->Portions;
    LevelView->SetActive(!isMax && next > now);
    CurrentLevelText->SetupText(Engine::Format("{0}x", now));
    NextLevelText->SetupText(Engine::Format("{0}x", next));
}

// ---- The picture -------------------------------------------------------------------------------------

void UpgradePanel::UpdateUpgradeImage() {
    if (StateChangeAnimation->IsChanging(Info)) return;
    StateChangeAnimation->SetupCompleteAction({});
    StateChangeAnimation->Init(Info);
    SetActive(UpgradeImage, false);
    Ref<UpgradePanel> self = this;
    auto show = [self, info = Info](const UpgradeManager::Sprite& sprite) {
        if (self && self->Info == info) self->ShowNewImage(sprite);
    };
    UpgradeManager::Instance()->GetPreviewAsync(Info->Name).Then(show);
}

void UpgradePanel::ShowImage(const UpgradeManager::Sprite& sprite) {
    UpgradeImage->SetupSprite(sprite);
    SetActive(UpgradeImage, sprite != nullptr);
}

// Animates the change from the old picture to the new one, if the player has not seen it yet.
void UpgradePanel::ShowNewImage(const UpgradeManager::Sprite& sprite) {
    if (StateChangeAnimation->IsChanging(Info)) return;
    if (!UpgradeManager::Instance() || !StateChangeAnimation->CanShowAnimation()) return ShowImage(sprite);
    Ref<UpgradePanel> self = this;
    auto change = [self, info = Info, sprite](const UpgradeManager::Sprite& previous) {
        if (!self || self->Info != info) return;
        self->ShowImage(previous);
        self->StateChangeAnimation->TryPlayAnimation(false);
        auto showNew = [self, info, sprite] {
            if (self->Info == info) self->ShowImage(sprite);
        };
        self->StateChangeAnimation->SetupCompleteAction({self.Get(), showNew});
    };
    UpgradeManager::Instance()->GetPreviousPreviewAsync(Info->Name).Then(change);
}

// ---- Buying ------------------------------------------------------------------------------------------

void UpgradePanel::TryBuyUpgrade() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !Info || upgrades->IsMaxUpgradeLevel(Info->Name) || upgrades->IsDelivering(Info->Name))
        return;
    const CurrencyPrice price = upgrades->GetUpgradePrice(Info);
    const std::optional<CurrencyPrice> converted = upgrades->GetConvertedUpgradePrice(Info);
    if (!converted) return;
    if (price != *converted) {
        UpgradeButton->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
        return upgrades->TryShowUpgradeConfirmWindow(Info, price, *converted);
    }
    upgrades->TryBuyUpgrade(Info, *converted);
    UpgradeDeliveryButtons->UpdateAdView();
}

}  // namespace Zadodir
