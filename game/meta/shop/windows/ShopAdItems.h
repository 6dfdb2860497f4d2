// Goods that are paid with adverts: packs of gems and coins, and a chest. Each has its own number of adverts
// a day.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/meta/shop/windows/BaseShopItem.h"
#include "game/publisher/AdAllowance.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class ImageWrapper;
class TextWrapper;

// The button of a currency pack that is paid with an advert. The pack is hidden if no advert is available.
class ShopAdItem final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> AdButton;
    Engine::Ref<TextWrapper> AdText;  // the adverts that are left today
    AdKind Kind = AdKind::Hard;
    int32_t AdCount = 15;  // the most adverts a day

    // With a null `info`, the button does nothing and is hidden.
    void InitData(const SharedPurchase& info, const SharedOffer& specialOfferInfo);
    void OnAdClick();

    static void Describe(Engine::Fields<ShopAdItem>& f);

private:
    AdAllowance Adverts() const { return {Kind, AdCount}; }
    void ShowAdButton();

    SharedPurchase _info;
    SharedOffer _offer;
};

// The chest that is opened with an advert.
class ShopAdView final : public BaseShopItem {
public:
    Engine::Ref<ImageWrapper> PackImage;
    Engine::Ref<TextWrapper> Count;
    Engine::Ref<Engine::Object> AdIcon, Free;  // one is shown
    Engine::Ref<Engine::Object> RewardEffect;
    // The chest's pictures, by how many adverts were watched for it today.
    std::vector<std::shared_ptr<const Engine::Sprite>> AdPackSprites;

    static bool IsOffered();  // whether the player gets chests at all, even if none is left today
    static AdAllowance Chests() { return {AdKind::Shop, ChestsADay, AdPlacementType::SponsorChest}; }

    void Init() override;
    void DeInit() override;

    static void Describe(Engine::Fields<ShopAdView>& f);

private:
    static constexpr int32_t ChestsADay = 5;

    void Refresh();
    void ShowButton();
    void OnWatchAdClick();
    void OnPlayerRewarded();
    static bool Reward(const Engine::Ref<ShopAdView>& view, const std::vector<RewardItemInfo>& reward);

    std::vector<RewardItemInfo> _reward;
    bool _isOnShelf = false;  // false after `DeInit`: late answers about adverts are ignored
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
