#include "game/kitchen/boosters/BoosterWindow.h"

#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/shop/windows/BoosterShopItem.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

// ---- BoosterWindow

void BoosterWindow::Describe(Engine::Fields<BoosterWindow>& f) {
    PARTS(f, BoosterShopItem);
}

void BoosterWindow::InitWindow(BoosterType type, bool momentOfNeed) {
    _momentOfNeed = momentOfNeed;
    BoosterShopItem->Init(
        type,
        [self = Engine::Ref<BoosterWindow>(this)](BoosterType bought, bool isBought) {
            if (self) self->OnBuyFinished(bought, isBought);
        },
        false, momentOfNeed);
    // The player may have bought a bundle with such boosters, and needs no more.
    _subscriptions.When<Booster_AmountChanged>(this, [this, type](const Booster_AmountChanged& e) {
        if (e.BoosterType == type && e.ChangeAmount > 0) Controller()->HideWhenSeen();
    });
}

void BoosterWindow::DeInit() {
    BoosterShopItem->DeInit();
}

void BoosterWindow::OnBuyFinished(BoosterType type, bool isBought) {
    auto boosters = BoosterManager::Instance();
    if (!boosters) return;
    if (isBought) return Controller()->Hide();
    const int32_t gems = GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
    const int32_t price = boosters->GetBoosterPackPrice(type, _momentOfNeed);
    CommonWindowsHelper::TryShowShopMomentOfNeedWindow(CurrencyType::Hard, std::abs(gems - price));
}

void BoosterWindow::UpdateUiState(bool isShown) {
    auto hud = UiManager::Instance();
    if (!isShown || !hud) return BaseWindow::UpdateUiState(isShown);
    auto isGems = [](const BaseUI& ui) {
        auto* counter = dynamic_cast<const CurrencyUI*>(&ui);
        return counter && counter->CurrencyType == CurrencyType::Hard;
    };
    UiExtensions::Hide(hud->GetAllUi([isGems](const BaseUI& ui) { return !isGems(ui); }));
    UiExtensions::Show(hud->GetAllUi(isGems));
}

// ---- BoosterHintWindow

void BoosterHintPartView::Describe(Engine::Fields<BoosterHintPartView>& f) {
    PARTS(f, TitleText, BoosterDescription, BoosterView, BoosterPieceView, ProgressBar);
}

void BoosterHintPartView::Init(BoosterType type) {
    BoosterView->SetupDefaultView(type);
    BoosterPieceView->SetupView(type);
    const std::string texts = "Windows.ShopWindow.Boosters." + Engine::EnumName(type);
    TitleText->SetupId(texts + ".Name");
    BoosterDescription->SetupId(texts + ".Description");
    ProgressBar->Init(type);
}

void BoosterPartViewInfo::Describe(Engine::Fields<BoosterPartViewInfo>& f) {
    f.Value("type", &BoosterPartViewInfo::BoosterType).Required();
    f.Value("view", &BoosterPartViewInfo::PartView).Required();
}

void BoosterHintWindow::Describe(Engine::Fields<BoosterHintWindow>& f) {
    f.Value("part_views", &BoosterHintWindow::PartViews).Required();
}

void BoosterHintWindow::Init() {
    for (const BoosterPartViewInfo& part : PartViews) part.PartView->Init(part.BoosterType);
}

}  // namespace Zadodir
