// What the shop gives for an advert: some gems or coins, and a chest. Each has its own number of adverts a day.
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

// The button of a pack of money that is paid with an advert. While there is none, the card isn't there either.
class ShopAdItem final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> AdButton;
    Engine::Ref<TextWrapper> AdText;  // how many are left today
    AdKind Kind = AdKind::Hard;
    int32_t AdCount = 15;  // a day

    // None: no longer for an advert.
    void InitData(const SharedPurchase& info, const SharedOffer& specialOfferInfo);
    void OnAdClick();

    static void Describe(Engine::Fields<ShopAdItem>& f);

private:
    AdAllowance Adverts() const { return {Kind, AdCount}; }
    void ShowAdButton();

    SharedPurchase _info;
    SharedOffer _offer;
};

// The sponsor's chest.
class ShopAdView final : public BaseShopItem {
public:
    Engine::Ref<ImageWrapper> PackImage;
    Engine::Ref<TextWrapper> Count;
    Engine::Ref<Engine::Object> AdIcon;                                // not while it is a present
    Engine::Ref<Engine::Object> RewardEffect;                          // once the player has what was in it
    std::vector<std::shared_ptr<const Engine::Sprite>> AdPackSprites;  // by how many were watched today

    static bool IsOffered();  // there are such chests for this player, if perhaps none any more today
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
    bool _isOnShelf = false;  // answers may come later
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
