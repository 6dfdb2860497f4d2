#include "game/meta/shop/windows/ShopItem.h"

#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/FontMaterial.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

// ---- Texts and marks ---------------------------------------------------------------------------------

void CurrencyText::SetText(std::string_view textFormat, int32_t currencyAmount) {
    if (const Ref<TextWrapper> text = Get<TextWrapper>())
        text->SetupText(
            Engine::Format(textFormat, currencyAmount == 0 ? "" : TextFormatHelper::Grouped(currencyAmount)));
}
void CurrencyText::SetTextFromLocale(std::string_view localePath, int32_t currencyAmount) {
    SetText(LocaleController::Translate(localePath), currencyAmount);
}

void ShopItemBadge::Resources::Describe(Engine::Fields<Resources>& f) {
    f.Value("type", &Resources::Type).Required();
    f.Value("sprite", &Resources::Sprite).Required();
}
void ShopItemBadge::Describe(Engine::Fields<ShopItemBadge>& f) {
    PARTS(f, BadgeText, BadgeBack);
    f.List("labels", &ShopItemBadge::BadgeResources).Required();
    f.Value("percent_sprite", &ShopItemBadge::PercentSprite).Required();
}

void ShopItemBadge::Setup(const PurchaseViewInfo& view) {
    if (view.Badge != LabelType::Unknown && view.Badge != LabelType::Nothing) return SetupBadge(view.Badge);
    if (view.Discount >= 1) return SetupPercent("SalePercent", view.Discount);
    if (view.Profit >= 1) return SetupPercent("Profit", view.Profit);
    TurnOff();
}

void ShopItemBadge::SetupBadge(LabelType type) {
    const auto found = std::ranges::find(BadgeResources, type, &Resources::Type);
    if (found == BadgeResources.end()) return TurnOff();
    ShowText(LocaleController::Translate("Windows.ShopWindow.Badges." + Engine::EnumName(type)),
             found->Sprite);
}
void ShopItemBadge::SetupPercent(const char* textId, int32_t percent) {
    ShowText(LocaleController::TranslateFormat(std::string("Windows.ShopWindow.Badges.") + textId, percent),
             PercentSprite);
}
void ShopItemBadge::ShowText(const std::string& text, const std::shared_ptr<const Engine::Sprite>& sprite) {
    Owner().SetActive(true);
    BadgeText->SetupText(text);
    BadgeBack->SetupSprite(sprite);
}

void PurchaseItemHeader::Resources::Describe(Engine::Fields<Resources>& f) {
    f.Value("type", &Resources::Type).Required();
    f.Value("sprite", &Resources::Sprite).Required();
    f.Value("material", &Resources::FontMaterial).Required();
}
void PurchaseItemHeader::Describe(Engine::Fields<PurchaseItemHeader>& f) {
    PARTS(f, HeaderBack, HeaderText);
    f.List("looks", &PurchaseItemHeader::HeaderResources).Required();
}

void PurchaseItemHeader::SetupHeader(HeaderType type) {
    const auto found = std::ranges::find(HeaderResources, type, &Resources::Type);
    if (found == HeaderResources.end()) return TurnOff();
    Owner().SetActive(true);
    HeaderBack->SetupSprite(found->Sprite);
    HeaderText->SetupMaterial(found->FontMaterial);
}

// ---- Every card --------------------------------------------------------------------------------------

void ShopItem::Describe(Engine::Fields<ShopItem>& f) {
    f.Base<BaseShopItem>();
    PARTS(f, PriceText);
    f.Value("Badge", &ShopItem::Badge);
    f.Value("PackImage", &ShopItem::PackImage);
    f.Value("Gold", &ShopItem::Gold);
}

bool ShopItem::IsForAdvert() const {
    return _info && _info->ProductId.find("_ad") != std::string::npos;
}

SharedPack ShopItem::Pack() const {
    return _info && PurchaseManager::Instance() ? PurchaseManager::Instance()->GetRewardPackForPurchase(_info)
                                                : nullptr;
}

void ShopItem::Init(const SharedPurchase& info, const SharedView& view, const SharedOffer& specialOfferInfo) {
    DeInit();
    if (!info || !view || !PurchaseManager::Instance()) return;
    _info = info;
    _view = view;
    _offer = specialOfferInfo;
    ShowPicture();
    BuyButton->Owner().SetActive(!IsForAdvert() || info->PriceTier > 0);
    BuyButton->RemoveAllAndAddListener({this, &ShopItem::TryBuyItem});
    BuyButton->Get<TapGuard>()->GuardsAnything = true;
    ShowPrice();
    if (Badge) Badge->Setup(*view);
    if (Gold) Gold->SetActive(view->Badge > LabelType::Nothing);
    _subscriptions.When<Prices_Changed>(this, &ShopItem::ShowPrice);
    _subscriptions.When<Purchase_Finished>(this, &ShopItem::OnPurchaseCompleted);
}

void ShopItem::DeInit() {
    BuyButton->RemoveAllListeners();
    if (PackImage) PackImage->Image()->SetEnabled(false);
    if (Badge) Badge->TurnOff();
    _subscriptions.End();
    _info = {};
    _view = {};
    _offer = {};
}

void ShopItem::ShowPrice() {
    if (PurchaseManager::Instance())
        PriceText->SetupText(PurchaseManager::Instance()->GetPriceString(_info->Name));
}

void ShopItem::ShowPicture() {
    if (!PackImage || _view->Image.empty()) return;
    const auto show = [self = Ref<ShopItem>(this), view = _view](const PurchaseManager::Sprite& sprite) {
        if (!self || self->_view != view || !sprite) return;
        self->PackImage->SetupSprite(sprite, true);
        self->PackImage->Image()->SetEnabled(true);
    };
    PurchaseManager::Instance()->GetShopSprite(_view->Image).Then(show);
}

void ShopItem::TryBuyItem() {
    AnalyticsEvent click{"click_buy_button", {{"product_id", _info->ProductId}}, {}};
    if (_offer) click.EventProperties.emplace_back("offer_name", _offer->Name);
    if (_view->Placement != PlacementType::Unknown)
        click.EventProperties.emplace_back("placement", Engine::EnumName(_view->Placement));
    Tarvik::EventManager::Fire(click);
    if (!PurchaseManager::Instance() ||
        !PurchaseManager::Instance()->TryPurchaseItem(_info, _view->Placement, _offer))
        BuyButton->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
}

// If the bought purchase is no longer on sale, the card shows the variant that replaces it, or else
// disappears.
void ShopItem::OnPurchaseCompleted(const Purchase_Finished& e) {
    const Ref<PurchaseManager> purchases = PurchaseManager::Instance();
    if (!e.Result || !purchases) return;
    const SharedPurchase next = purchases->GetPurchaseInfoByName(_info->Name);
    if (next == _info) return;
    const SharedView view = next ? purchases->GetViewForPurchase(next, _view->Placement) : nullptr;
    if (view) return Init(next, view, SharedOffer(_offer));  // a copy, as Init clears it
    DeInit();
    Owner().SetActive(false);
}

// ---- Bundles -----------------------------------------------------------------------------------------

void ShopBundleView::Describe(Engine::Fields<ShopBundleView>& f) {
    f.Base<ShopItem>();
    f.Value("Header", &ShopBundleView::Header);
    f.Value("PackTitle", &ShopBundleView::PackTitle);
    PARTS(f, Rewards);
    f.Value("pack_size", &ShopBundleView::PackSize);
}

void ShopBundleView::Init(const SharedPurchase& info, const SharedView& view,
                          const SharedOffer& specialOfferInfo) {
    ShopItem::Init(info, view, specialOfferInfo);
    if (!Info()) return;
    const SharedPack pack = Pack();
    if (!pack)
        return Tarvik::Log::TraceErrorFormat(
            Tarvik::LogTag::IAP, "ShopBundleView.Init: Cannot find reward for purchase {0}", info->Name);
    if (PackTitle) PackTitle->SetupText(PurchaseManager::Instance()->GetPurchaseTitle(info));
    if (Header) Header->SetupHeader(view->HeaderType);
    Rewards->Init(pack->RewardItems());
}

void ShopBundleView::DeInit() {
    ShopItem::DeInit();
    Rewards->ResetHolderItems();
}

void NoAdsBundleView::Describe(Engine::Fields<NoAdsBundleView>& f) {
    f.Base<ShopBundleView>();
    PARTS(f, ChestView, NotChestView, NoAdsText);
}

void NoAdsBundleView::Init(const SharedPurchase& info, const SharedView& view,
                           const SharedOffer& specialOfferInfo) {
    ShopBundleView::Init(info, view, specialOfferInfo);
    const SharedPack pack = Pack();
    if (!pack) return;
    const bool hasGems = pack->HardCurrencyCount() > 0;
    ChestView->SetActive(hasGems);
    NotChestView->SetActive(!hasGems);
    NoAdsText->SetActive(pack->Rewards.size() == 1 && pack->Rewards.front().Type == RewardItemType::NoAds);
}

// ---- Packs of money ----------------------------------------------------------------------------------

void ShopCurrencyPackView::Describe(Engine::Fields<ShopCurrencyPackView>& f) {
    f.Base<ShopItem>();
    PARTS(f, PackTitle);
    f.Value("HardAddPanel", &ShopCurrencyPackView::HardAddPanel);
    f.Value("HardAddText", &ShopCurrencyPackView::HardAddText);
}

void ShopCurrencyPackView::Init(const SharedPurchase& info, const SharedView& view,
                                const SharedOffer& specialOfferInfo) {
    ShopItem::Init(info, view, specialOfferInfo);
    const SharedPack pack = Pack();
    if (!pack) return;
    const bool isSoft = pack->SoftCurrencyCount() >= 1;
    const int32_t amount = isSoft ? pack->SoftCurrencyCount() : pack->HardCurrencyCount();
    const Ref<PayBridgeManager> publisher = PayBridgeManager::Instance();
    const int32_t extra =
        HardAddPanel && !IsForAdvert() && publisher ? publisher->GetPayHardAdd(info->Name) : 0;
    PackTitle->SetText(std::string(isSoft ? TextFormatHelper::Coin : TextFormatHelper::Hard) + " {0}",
                       amount - std::max(extra, 0));
    if (HardAddPanel) HardAddPanel->SetActive(extra > 0);
    if (extra > 0) HardAddText->SetTextFromLocale("Windows.ShopWindow.HardAdd", extra);
    if (!IsForAdvert()) return;
    if (const Ref<ShopAdItem> advert = Get<ShopAdItem>()) return advert->InitData(info, specialOfferInfo);
    Owner().SetActive(false);
}

void ShopCurrencyPackView::DeInit() {
    ShopItem::DeInit();
    if (const Ref<ShopAdItem> advert = Get<ShopAdItem>()) advert->InitData(nullptr, nullptr);
}

}  // namespace Zadodir
