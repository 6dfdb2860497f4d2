#include "game/meta/shop/windows/PurchaseWindows.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/AppEvents.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void PurchaseResultWindow::ReceiveRewards() {
    RewardHolder()->Init(GameState::Instance().Get<RewardsController>().ReceiveRewards(true));
}

// ---- Paying missing coins with gems ------------------------------------------------------------------

void PurchaseConfirmWindow::Describe(Engine::Fields<PurchaseConfirmWindow>& f) {
    PARTS(f, ConfirmButton, CoinsInfo, Description, SoftText, HardText, ButtonText);
    f.Value("Title", &PurchaseConfirmWindow::Title);
}

void PurchaseConfirmWindow::Setup(const std::string& localeNode, const CurrencyPrice& price,
                                  const std::function<bool()>& confirmAction) {
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    if (!wallet) return Controller()->Hide();
    _localeRootId = "Windows.PurchaseConfirmWindow." + localeNode;
    _fullSoftPrice = price.PriceSoft;
    _price = wallet->GetConvertedCurrencyPrice(price);
    _confirmAction = confirmAction;
    ConfirmButton->RemoveAllAndAddListener({this, &PurchaseConfirmWindow::OnConfirm});
    ShowTexts();
    _subscriptions.When<Settings_LanguageChanged>(this, &PurchaseConfirmWindow::ShowTexts);
    _subscriptions.When<CurrencyChanged>(this, [this](const CurrencyChanged& e) {
        if (e.ChangeAmount <= 0) return;
        // More coins make the price another one, which the window behind this one knows.
        e.Type == CurrencyType::Soft ? Controller()->HideWhenSeen() : ShowTexts();
    });
}

void PurchaseConfirmWindow::DeInit() {
    ConfirmButton->RemoveAllListeners();
    _confirmAction = {};
}

// If the player has too little money, `pay` opens the shop and returns false, and this window stays open.
void PurchaseConfirmWindow::OnConfirm() {
    const std::function<bool()> pay = _confirmAction;
    if (!pay) return;
    if (pay()) {
        _confirmAction = {};  // another tap must not pay again
        return Controller()->HideWhenSeen();
    }
    ConfirmButton->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
}

static void ShowAmount(TextWrapper& text, int32_t amount) {
    text.SetupText(amount);
    amount > 0 ? text.Show() : text.Hide();
}

void PurchaseConfirmWindow::ShowTexts() {
    const bool onlyCrystals = _price.PriceSoft <= 0 && _price.PriceHard > 0;
    const std::string kind = onlyCrystals ? ".OnlyCrystals" : ".CoinsAndCrystals";
    CoinsInfo->SetupText(LocaleController::TranslateFormat("Windows.PurchaseConfirmWindow.CoinsInfo" + kind,
                                                           _price.PriceSoft, _fullSoftPrice));
    Description->SetupText(LocaleController::Translate(_localeRootId + ".Description" + kind));
    ButtonText->SetupText(LocaleController::Translate(_localeRootId + ".ConfirmButton"));
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    const bool canPay = wallet && wallet->IsEnough(CurrencyType::Hard, _price.PriceHard);
    if (Title)
        Title->SetupText(LocaleController::Translate(canPay ? "Windows.PurchaseConfirmWindow.Title"
                                                            : "Windows.PurchaseConfirmWindow.TooFewGems"));
    ShowAmount(*SoftText, _price.PriceSoft);
    ShowAmount(*HardText, _price.PriceHard);
    ConfirmButton->Get<HardPriceButtonView>()->Setup(_price.PriceHard);
}

// ---- Errors ------------------------------------------------------------------------------------------

namespace {

struct FailTexts {
    const char *Title, *Description;
};

FailTexts TextsOf(PurchaseFailReason reason) {
    switch (reason) {
        case PurchaseFailReason::PurchasingUnavailable:
            return {"PurchaseFailed", "PurchasingUnavailable"};
        case PurchaseFailReason::ExistingPurchasePending:
        case PurchaseFailReason::DuplicateTransaction:
            return {"PurchaseFailed", "PurchasePendingDesc"};
        case PurchaseFailReason::ProductUnavailable:
            return {"PurchaseFailed", "ProductIsUnavailableDesc"};
        case PurchaseFailReason::UserCancelled:
            return {"PurchaseCancelled", "PurchaseCancelledDesc"};
        case PurchaseFailReason::PaymentDeclined:
            return {"PurchaseFailed", "PurchaseDeclinedDesc"};
        case PurchaseFailReason::PurchaseDeferred:
            return {"PurchaseDeferred", "PurchaseDeferredDesc"};
        default:
            return {"PurchaseFailed", "PurchaseFailedDesc"};
    }
}

std::string Translated(const char* id) {
    return LocaleController::Translate(std::string("Windows.PurchaseResultWindow.") + id);
}

}  // namespace

void PurchaseErrorWindow::Describe(Engine::Fields<PurchaseErrorWindow>& f) {
    PARTS(f, PackImage, SupportButton, Title, Desc);
    f.Value("default_image", &PurchaseErrorWindow::DefaultFailImage).Required();
}

// Until the window has fully appeared, taps on the background don't close it: the player may still be tapping
// at something else.
void PurchaseErrorWindow::InitWindow() {
    ++_opening;
    PackImage->Hide();
    _backgroundHideFlag = Controller()->BackgroundHide;
    Controller()->BackgroundHide = false;
    const Ref<PurchaseErrorWindow> self = this;
    Controller()->Shown().Then([self] {
        if (self) self->Controller()->BackgroundHide = self->_backgroundHideFlag;
    });
}

void PurchaseErrorWindow::DeInitWindow() {
    SupportButton->RemoveAllListeners();
    SetupSprite(nullptr);
    Controller()->BackgroundHide = _backgroundHideFlag;
}

// `info` is null for an unknown purchase.
void PurchaseErrorWindow::Setup(const SharedPurchase& info, PurchaseFailReason failReason) {
    const FailTexts texts = TextsOf(failReason);
    Title->SetupText(Translated(texts.Title));
    Desc->SetupText(Translated(texts.Description));

    const auto purchases = PurchaseManager::Instance();
    const SharedView view = purchases ? purchases->GetFirstViewForPurchase(info) : nullptr;
    const auto show = [self = Ref<PurchaseErrorWindow>(this),
                       opening = _opening](const PurchaseManager::Sprite& sprite) {
        if (self && self->_opening == opening && self->Controller()->State() != WindowState::Hidden)
            self->SetupSprite(sprite ? sprite : self->DefaultFailImage);
    };
    view ? void(purchases->GetShopSprite(view->Image).Then(show)) : SetupSprite(DefaultFailImage);

    SupportButton->Owner().SetActive(GameState::Instance().Get<HelpshiftController>().IsActive());
    SupportButton->RemoveAllAndAddListener({this, &PurchaseErrorWindow::OnSupportClick});
}

void PurchaseErrorWindow::SetupSprite(const std::shared_ptr<const Engine::Sprite>& sprite) {
    PackImage->SetupSprite(sprite, sprite != nullptr);
    sprite ? PackImage->Show() : PackImage->Hide();
}

void PurchaseErrorWindow::OnSupportClick() {
    Tarvik::EventManager::Fire(AnalyticsEvent{"support_button", {}, {}});
    HelpshiftController& support = GameState::Instance().Get<HelpshiftController>();
    if (support.IsActive()) support.ShowConversation();
}

}  // namespace Zadodir
