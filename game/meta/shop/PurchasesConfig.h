// The catalogue: what can be bought with money, what that grants, who may buy it, and how it looks at each place. The
// special offers stand in the same file.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/shop/SpecialOfferInfo.h"

namespace Zadodir {

class RewardItem;

// Several may share a name, which are then variants of one purchase: the first that fits the player is on sale.
struct PurchaseInfo {
    std::string Name;
    bool Disabled = false;
    // In the store, which may put a prefix before it; "_ad" in it: paid with an advert.
    std::string ProductId;
    Zadodir::PackType PackType = Zadodir::PackType::HardPack;
    std::string RewardName;   // of its RewardPackInfo
    float PriceTier = 0;      // how dear it is, in money
    int32_t BuyCount = 0;     // how often a player may buy it; 0 for always
    NameList Views;           // of its PurchaseViewInfos, the best one first
    NameList BlockPurchases;  // whoever has bought one of these can't buy it any more
    NameList UserSegments;    // for whoever is in one of them; none for all

    static void Describe(Engine::Fields<PurchaseInfo>& f);
};
using SharedPurchase = std::shared_ptr<const PurchaseInfo>;

// How a purchase looks at one place.
struct PurchaseViewInfo {
    std::string Name;
    bool Disabled = false;
    PlacementType Placement = PlacementType::Shop;
    std::string Image;                 // in the shop's set of pictures
    int32_t Discount = 0, Profit = 0;  // per cent
    LabelType Badge = LabelType::Nothing;
    Zadodir::HeaderType HeaderType = Zadodir::HeaderType::Orange;
    Zadodir::PackSize PackSize = Zadodir::PackSize::Small;

    static void Describe(Engine::Fields<PurchaseViewInfo>& f);
};
using SharedView = std::shared_ptr<const PurchaseViewInfo>;

struct TierInfo {
    float MinPrice = 0, MaxPrice = 0;
    int32_t Index = 0;  // its place in the list

    bool CheckPrice(float price) const { return MinPrice <= price && price <= MaxPrice; }
    static void Describe(Engine::Fields<TierInfo>& f);
};

// The same purchase at several prices.
struct PurchaseGroup {
    std::string Name;
    NameList Purchases;

    static void Describe(Engine::Fields<PurchaseGroup>& f);
};

struct RewardPackInfo {
    std::string Name;
    std::vector<RewardItemInfo> Rewards;  // marked as bought

    // New ones with every call, without those that would be of no use.
    std::vector<std::shared_ptr<RewardItem>> RewardItems() const;
    int32_t HardCurrencyCount() const { return CurrencyCount(CurrencyType::Hard); }
    int32_t SoftCurrencyCount() const { return CurrencyCount(CurrencyType::Soft); }
    int32_t CurrencyCount(CurrencyType currency) const;  // of the first such reward

    static void Describe(Engine::Fields<RewardPackInfo>& f);
    void OnAfterParsing();
};
using SharedPack = std::shared_ptr<const RewardPackInfo>;

// Players for whom all of this holds.
struct UserSegmentInfo {
    std::string Name;
    std::string RawCountryData, RawStoreData;
    std::vector<ConditionalValue> TotalMoneySpent, Level, DaysSinceStarterPack, DaysSinceLastPurchase;

    PermittedValuesInfo CountryInfo = PermittedValuesInfo(), StoreInfo = PermittedValuesInfo();

    static void Describe(Engine::Fields<UserSegmentInfo>& f);
    void OnAfterParsing();
};

// What a store puts before the ids of all its products.
struct ProductIdPrefixInfo {
    std::string Store, Prefix;

    static void Describe(Engine::Fields<ProductIdPrefixInfo>& f);
};

struct PurchasesConfig final : Tarvik::Config<PurchasesConfig> {
    bool SortPriceByDescending = false;
    bool HideCheaperOffers = false;
    std::vector<ProductIdPrefixInfo> ProductIdPrefixes;
    std::vector<SpecialOfferInfo> PlainOffers;  // the most urgent first
    std::vector<SpecialOffersWaveInfo> SpecialOffersWaves;
    std::vector<EventOfferInfo> EventOffers;
    std::vector<SpecialOfferViewInfo> SpecialOfferViews;
    std::vector<PurchaseInfo> Purchases;
    std::vector<PurchaseGroup> PurchaseGroups;
    std::vector<TierInfo> Tiers;
    std::vector<RewardPackInfo> RewardPacks;
    std::vector<PurchaseViewInfo> PurchaseViews;
    std::vector<UserSegmentInfo> Segments;

    // All of them: the plain ones, then those of the waves, then those of events.
    std::vector<const SpecialOfferInfo*> SpecialOffers() const;

    // ---- Looking up. Nothing for a name that is empty or not there.
    std::vector<std::string> GetPurchaseNames() const;  // each once
    std::vector<const PurchaseInfo*> FindPurchasesWithName(const std::string& name) const;
    std::vector<const PurchaseInfo*> FindPurchasesWithProductId(const std::string& productId) const;
    const PurchaseInfo* FindPurchasesInfoWithName(const std::string& name) const;  // the first variant
    const PurchaseViewInfo* FindPurchaseViewWithName(const std::string& name) const;
    const RewardPackInfo* FindRewardPackWithName(const std::string& name) const;
    const UserSegmentInfo* FindUserSegmentWithName(const std::string& name) const;
    const PurchaseGroup* FindPurchaseGroupWithName(const std::string& name) const;
    const SpecialOfferViewInfo* FindSpecialOfferViewWithName(const std::string& name) const;
    const SpecialOffersWaveInfo* FindWaveWithName(const std::string& name) const;
    const TierInfo* GetTierByPrice(float price) const;    // where two touch, the later one
    const TierInfo* GetTierByIndex(int32_t index) const;  // the nearest there is

    static void Describe(Engine::Fields<PurchasesConfig>& f);
    void OnAfterParsing();
};

// A part of the catalogue, or none; whoever holds it keeps the whole.
template <class T>
std::shared_ptr<const T> PartOf(const std::shared_ptr<const PurchasesConfig>& catalogue, const T* part) {
    return part ? std::shared_ptr<const T>(catalogue, part) : nullptr;
}

}  // namespace Zadodir
