// The shop's catalogue: products with their prices, goods and looks, the players who can buy them, and
// special offers.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/shop/SpecialOfferInfo.h"

namespace Zadodir {

class RewardItem;

// Entries with the same name are variants of one purchase. The first variant that the player can buy is on
// sale.
struct PurchaseInfo {
    std::string Name;
    bool Disabled = false;
    // The id in the store, without the store's prefix (see `ProductIdPrefixes`). Packs that are paid with an
    // advert have "_ad" in it and in `Name`.
    std::string ProductId;
    Zadodir::PackType PackType = Zadodir::PackType::HardPack;
    std::string RewardName;   // the name of the `RewardPackInfo`
    float PriceTier = 0;      // the price in dollars, such as 4.99
    int32_t BuyCount = 0;     // how many times a player can buy this; 0: without limit
    NameList Views;           // names of `PurchaseViewInfo`s
    NameList BlockPurchases;  // a player who has one of these purchases can't buy this one
    NameList UserSegments;    // for players in one of these segments; empty: for all

    static void Describe(Engine::Fields<PurchaseInfo>& f);
};
using SharedPurchase = std::shared_ptr<const PurchaseInfo>;

struct PurchaseViewInfo {
    std::string Name;
    bool Disabled = false;
    PlacementType Placement = PlacementType::Shop;
    std::string Image;                 // the name of a picture in `ShopSpriteSetup`
    int32_t Discount = 0, Profit = 0;  // in per cent
    LabelType Badge = LabelType::Nothing;
    Zadodir::HeaderType HeaderType = Zadodir::HeaderType::Orange;
    Zadodir::PackSize PackSize = Zadodir::PackSize::Small;

    static void Describe(Engine::Fields<PurchaseViewInfo>& f);
};
using SharedView = std::shared_ptr<const PurchaseViewInfo>;

struct TierInfo {
    float MinPrice = 0, MaxPrice = 0;
    int32_t Index = 0;

    bool CheckPrice(float price) const { return MinPrice <= price && price <= MaxPrice; }
    static void Describe(Engine::Fields<TierInfo>& f);
};

// Purchases at several prices. A player is offered the one that fits their earlier payments.
struct PurchaseGroup {
    std::string Name;
    NameList Purchases;

    static void Describe(Engine::Fields<PurchaseGroup>& f);
};

struct RewardPackInfo {
    std::string Name;
    std::vector<RewardItemInfo> Rewards;

    // Creates an item for each reward. The removal of adverts is left out if the player has it already.
    std::vector<std::shared_ptr<RewardItem>> RewardItems() const;
    int32_t HardCurrencyCount() const { return CurrencyCount(CurrencyType::Hard); }
    int32_t SoftCurrencyCount() const { return CurrencyCount(CurrencyType::Soft); }
    int32_t CurrencyCount(CurrencyType currency) const;  // the amount of the first reward in this currency

    static void Describe(Engine::Fields<RewardPackInfo>& f);
    void OnAfterParsing();
};
using SharedPack = std::shared_ptr<const RewardPackInfo>;

// A segment of players: those who fulfil all of these conditions.
struct UserSegmentInfo {
    std::string Name;
    std::string RawCountryData, RawStoreData;
    std::vector<ConditionalValue> TotalMoneySpent, Level, DaysSinceStarterPack, DaysSinceLastPurchase;

    PermittedValuesInfo CountryInfo = PermittedValuesInfo(), StoreInfo = PermittedValuesInfo();

    static void Describe(Engine::Fields<UserSegmentInfo>& f);
    void OnAfterParsing();
};

struct ProductIdPrefixInfo {
    std::string Store, Prefix;

    static void Describe(Engine::Fields<ProductIdPrefixInfo>& f);
};

struct PurchasesConfig final : Tarvik::Config<PurchasesConfig> {
    bool SortPriceByDescending = false;
    bool HideCheaperOffers = false;
    std::vector<ProductIdPrefixInfo> ProductIdPrefixes;
    std::vector<SpecialOfferInfo> PlainOffers;  // sorted by `Priority`, the highest first
    std::vector<SpecialOffersWaveInfo> SpecialOffersWaves;
    std::vector<EventOfferInfo> EventOffers;
    std::vector<SpecialOfferViewInfo> SpecialOfferViews;
    std::vector<PurchaseInfo> Purchases;
    std::vector<PurchaseGroup> PurchaseGroups;
    std::vector<TierInfo> Tiers;
    std::vector<RewardPackInfo> RewardPacks;
    std::vector<PurchaseViewInfo> PurchaseViews;
    std::vector<UserSegmentInfo> Segments;

    // All offers: first the plain ones, then those of waves, then those of events.
    std::vector<const SpecialOfferInfo*> SpecialOffers() const;

    // ---- Finding by name (empty or null if there is none)
    std::vector<std::string> GetPurchaseNames() const;  // without duplicates
    std::vector<const PurchaseInfo*> FindPurchasesWithName(const std::string& name) const;
    std::vector<const PurchaseInfo*> FindPurchasesWithProductId(const std::string& productId) const;
    const PurchaseInfo* FindPurchasesInfoWithName(const std::string& name) const;  // the first variant
    const PurchaseViewInfo* FindPurchaseViewWithName(const std::string& name) const;
    const RewardPackInfo* FindRewardPackWithName(const std::string& name) const;
    const UserSegmentInfo* FindUserSegmentWithName(const std::string& name) const;
    const PurchaseGroup* FindPurchaseGroupWithName(const std::string& name) const;
    const SpecialOfferViewInfo* FindSpecialOfferViewWithName(const std::string& name) const;
    const SpecialOffersWaveInfo* FindWaveWithName(const std::string& name) const;
    const TierInfo* GetTierByPrice(float price) const;    // if two tiers touch at this price, the later one
    const TierInfo* GetTierByIndex(int32_t index) const;  // `index` is clamped to the list

    static void Describe(Engine::Fields<PurchasesConfig>& f);
    void OnAfterParsing();
};

// A pointer to a part of the catalogue, which keeps the whole catalogue alive.
template <class T>
std::shared_ptr<const T> PartOf(const std::shared_ptr<const PurchasesConfig>& catalogue, const T* part) {
    return part ? std::shared_ptr<const T>(catalogue, part) : nullptr;
}

}  // namespace Zadodir
