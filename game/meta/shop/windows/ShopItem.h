// Cards for the purchases of `PurchasesConfig`, in the shop and in the windows of offers.
//
//     card.Init(purchase, view, offer);  // the card's button buys this purchase
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/meta/shop/windows/BaseShopItem.h"

namespace Engine {
class FontMaterial;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ImageWrapper;
class RewardItemViewsHolder;
class TextWrapper;
struct Purchase_Finished;

// Shows an amount of money in groups of digits. The amount 0 is left out.
class CurrencyText final : public Engine::Component {
public:
    void SetText(std::string_view textFormat, int32_t currencyAmount);
    void SetTextFromLocale(std::string_view localePath, int32_t currencyAmount);

    static void Describe(Engine::Fields<CurrencyText>&) {}
};

// The badge of a purchase: its label, or else its discount, or else its profit.
class ShopItemBadge final : public GameComponent {
public:
    struct Resources {
        LabelType Type = LabelType::Unknown;
        std::shared_ptr<const Engine::Sprite> Sprite;

        static void Describe(Engine::Fields<Resources>& f);
    };

    Engine::Ref<TextWrapper> BadgeText;
    Engine::Ref<ImageWrapper> BadgeBack;
    std::vector<Resources> BadgeResources;
    std::shared_ptr<const Engine::Sprite> PercentSprite;

    void Setup(const PurchaseViewInfo& view);
    void SetupBadge(LabelType type);
    void TurnOff() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<ShopItemBadge>& f);

private:
    void SetupPercent(const char* textId, int32_t percent);
    void ShowText(const std::string& text, const std::shared_ptr<const Engine::Sprite>& sprite);
};

class PurchaseItemHeader final : public GameComponent {
public:
    struct Resources {
        HeaderType Type = HeaderType::Unknown;
        std::shared_ptr<const Engine::Sprite> Sprite;
        std::shared_ptr<const Engine::FontMaterial> FontMaterial;

        static void Describe(Engine::Fields<Resources>& f);
    };

    Engine::Ref<ImageWrapper> HeaderBack;
    Engine::Ref<TextWrapper> HeaderText;
    std::vector<Resources> HeaderResources;

    void SetupHeader(HeaderType type);
    void TurnOff() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<PurchaseItemHeader>& f);
};

class ShopItem : public BaseShopItem {
public:
    Engine::Ref<TextWrapper> PriceText;
    Engine::Ref<ShopItemBadge> Badge;
    Engine::Ref<ImageWrapper> PackImage;
    Engine::Ref<Engine::Object> Gold;  // a golden background for purchases with a label

    const SharedPurchase& Info() const { return _info; }
    const SharedOffer& SpecialOfferInfo() const { return _offer; }
    bool IsForAdvert() const;

    void Init() override {}
    virtual void Init(const SharedPurchase& info, const SharedView& view,
                      const SharedOffer& specialOfferInfo);
    void DeInit() override;

    static void Describe(Engine::Fields<ShopItem>& f);

protected:
    SharedPack Pack() const;

private:
    void ShowPrice();
    void ShowPicture();
    void TryBuyItem();
    void OnPurchaseCompleted(const Purchase_Finished& e);

    SharedPurchase _info;
    SharedView _view;
    SharedOffer _offer;
    Tarvik::Subscriptions _subscriptions;
};

class ShopBundleView : public ShopItem {
public:
    Engine::Ref<PurchaseItemHeader> Header;
    Engine::Ref<TextWrapper> PackTitle;
    Engine::Ref<RewardItemViewsHolder> Rewards;
    // The size of the purchases that an offer shows on this card. `Unknown` takes all sizes.
    Zadodir::PackSize PackSize = Zadodir::PackSize::Unknown;

    using ShopItem::Init;
    void Init(const SharedPurchase& info, const SharedView& view,
              const SharedOffer& specialOfferInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<ShopBundleView>& f);
};

// A bundle that removes adverts. `ChestView` is shown if it also has gems.
class NoAdsBundleView final : public ShopBundleView {
public:
    Engine::Ref<Engine::Object> ChestView, NotChestView;
    Engine::Ref<Engine::Object> NoAdsText;  // shown if the bundle has nothing but the removal of adverts

    using ShopBundleView::Init;
    void Init(const SharedPurchase& info, const SharedView& view,
              const SharedOffer& specialOfferInfo) override;

    static void Describe(Engine::Fields<NoAdsBundleView>& f);
};

class ShopCurrencyPackView final : public ShopItem {
public:
    Engine::Ref<CurrencyText> PackTitle;
    Engine::Ref<Engine::Object> HardAddPanel;  // shows the bonus gems, which `PackTitle` leaves out
    Engine::Ref<CurrencyText> HardAddText;

    using ShopItem::Init;
    void Init(const SharedPurchase& info, const SharedView& view,
              const SharedOffer& specialOfferInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<ShopCurrencyPackView>& f);
};

}  // namespace Zadodir
