#include "game/meta/shop/PurchasesConfig.h"

#include <algorithm>
#include <set>

#include "framework/logger/Log.h"
#include "game/core/state/GameState.h"
#include "game/meta/rewards/RewardItems.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using Engine::Fields;

void PurchaseInfo::Describe(Fields<PurchaseInfo>& f) {
    f.Value("name", &PurchaseInfo::Name);
    f.Value("disabled", &PurchaseInfo::Disabled);
    f.Value("product_id", &PurchaseInfo::ProductId);
    f.Value("pack_type", &PurchaseInfo::PackType);
    f.Value("reward_name", &PurchaseInfo::RewardName);
    f.Value("price_tier", &PurchaseInfo::PriceTier);
    f.Value("buy_count", &PurchaseInfo::BuyCount);
    f.List("view", &PurchaseInfo::Views).Parent("views");
    f.List("block_purchase", &PurchaseInfo::BlockPurchases).Parent("block_purchases");
    f.List("user_segment", &PurchaseInfo::UserSegments).Parent("user_segments");
}

void PurchaseViewInfo::Describe(Fields<PurchaseViewInfo>& f) {
    f.Value("name", &PurchaseViewInfo::Name);
    f.Value("disabled", &PurchaseViewInfo::Disabled);
    f.Value("placement", &PurchaseViewInfo::Placement);
    f.Value("image", &PurchaseViewInfo::Image);
    f.Value("discount", &PurchaseViewInfo::Discount);
    f.Value("profit", &PurchaseViewInfo::Profit);
    f.Value("badge", &PurchaseViewInfo::Badge);
    f.Value("header", &PurchaseViewInfo::HeaderType);
    f.Value("pack_size", &PurchaseViewInfo::PackSize);
}

void TierInfo::Describe(Fields<TierInfo>& f) {
    f.Value("min_price", &TierInfo::MinPrice);
    f.Value("max_price", &TierInfo::MaxPrice);
    f.SequenceIndex(&TierInfo::Index);
}

void PurchaseGroup::Describe(Fields<PurchaseGroup>& f) {
    f.Value("name", &PurchaseGroup::Name);
    f.List("purchase", &PurchaseGroup::Purchases);
}

// ---- Rewards -----------------------------------------------------------------------------------------

void RewardPackInfo::Describe(Fields<RewardPackInfo>& f) {
    f.Value("name", &RewardPackInfo::Name);
    f.List("reward", &RewardPackInfo::Rewards).Parent("rewards");
}

// `RewardsController` keeps purchased rewards apart from earned ones until they are credited.
void RewardPackInfo::OnAfterParsing() {
    for (RewardItemInfo& reward : Rewards) reward.Purchased = true;
}

std::vector<std::shared_ptr<RewardItem>> RewardPackInfo::RewardItems() const {
    return GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(Rewards, "shop");
}

int32_t RewardPackInfo::CurrencyCount(CurrencyType currency) const {
    for (const RewardItemInfo& reward : Rewards)
        if (reward.Type == RewardItemType::Currency && CurrencyRewardItem(reward).CurrencyType == currency)
            return reward.Value;
    return 0;
}

// ---- Players -----------------------------------------------------------------------------------------

void UserSegmentInfo::Describe(Fields<UserSegmentInfo>& f) {
    f.Value("name", &UserSegmentInfo::Name);
    f.Value("country", &UserSegmentInfo::RawCountryData);
    f.Value("store", &UserSegmentInfo::RawStoreData);
    f.List("total_money_spent", &UserSegmentInfo::TotalMoneySpent);
    f.List("level", &UserSegmentInfo::Level);
    f.List("days_since_starter_pack", &UserSegmentInfo::DaysSinceStarterPack);
    f.List("days_since_last_purchase", &UserSegmentInfo::DaysSinceLastPurchase);
}

void UserSegmentInfo::OnAfterParsing() {
    CountryInfo = PermittedValuesInfo(RawCountryData);
    StoreInfo = PermittedValuesInfo(RawStoreData);
}

void ProductIdPrefixInfo::Describe(Fields<ProductIdPrefixInfo>& f) {
    f.Value("store", &ProductIdPrefixInfo::Store);
    f.Value("prefix", &ProductIdPrefixInfo::Prefix);
}

// ---- PurchasesConfig ---------------------------------------------------------------------------------

void PurchasesConfig::Describe(Fields<PurchasesConfig>& f) {
    f.Element("root");
    f.Value("price_sort_by_descending", &PurchasesConfig::SortPriceByDescending);
    f.Value("hide_cheaper_offers", &PurchasesConfig::HideCheaperOffers);
    f.List("product_id_prefix", &PurchasesConfig::ProductIdPrefixes);
    f.List("special_offer", &PurchasesConfig::PlainOffers).Parent("special_offers");
    f.List("offers_wave", &PurchasesConfig::SpecialOffersWaves).Parent("special_offers");
    f.List("event_offer", &PurchasesConfig::EventOffers).Parent("event_offers");
    f.List("special_offer_view", &PurchasesConfig::SpecialOfferViews).Parent("special_offer_views");
    f.List("purchase", &PurchasesConfig::Purchases).Parent("purchases");
    f.List("purchase_group", &PurchasesConfig::PurchaseGroups).Parent("purchase_groups");
    f.List("tier", &PurchasesConfig::Tiers).Parent("tiers");
    f.List("reward_pack", &PurchasesConfig::RewardPacks).Parent("rewards");
    f.List("purchase_view", &PurchasesConfig::PurchaseViews).Parent("purchase_views");
    f.List("segment", &PurchasesConfig::Segments).Parent("segments");
}

template <class Records>
static void ReportRepeatedNames(const Records& records, std::string_view complaint) {
    std::set<std::string> names;
    for (const auto& record : records)
        if (!names.insert(record.Name).second)
            Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::Configs, complaint, record.Name);
}

static void ApplyWave(const SpecialOffersWaveInfo& wave, SpecialOfferInfo& offer) {
    offer.WaveName = wave.Name;
    offer.Disabled = wave.Disabled;
    for (const NameContainer& segment : wave.UserSegments)
        if (std::ranges::find(offer.UserSegments, segment.Name, &NameContainer::Name) ==
            offer.UserSegments.end())
            offer.UserSegments.push_back(segment);
}

void PurchasesConfig::OnAfterParsing() {
    ReportRepeatedNames(PurchaseViews, "PurchasesConfig: duplicate view entries found: '{0}'");
    ReportRepeatedNames(RewardPacks, "PurchasesConfig: duplicate reward entries found: '{0}'");
    ReportRepeatedNames(Segments, "PurchasesConfig: duplicate segment entries found: '{0}'");
    std::ranges::stable_sort(PlainOffers, std::greater(), &SpecialOfferInfo::Priority);
    ReportRepeatedNames(SpecialOfferViews,
                        "PurchasesConfig.SpecialOffers: duplicate special offer view entries found: '{0}'");
    ReportRepeatedNames(PurchaseGroups,
                        "PurchasesConfig.SpecialOffers: duplicate purchaseGroup entries found: '{0}'");
    for (SpecialOffersWaveInfo& wave : SpecialOffersWaves)
        for (SpecialOfferInfo& offer : wave.SpecialOffers) ApplyWave(wave, offer);
}

std::vector<const SpecialOfferInfo*> PurchasesConfig::SpecialOffers() const {
    std::vector<const SpecialOfferInfo*> all;
    for (const SpecialOfferInfo& offer : PlainOffers) all.push_back(&offer);
    for (const SpecialOffersWaveInfo& wave : SpecialOffersWaves)
        for (const SpecialOfferInfo& offer : wave.SpecialOffers) all.push_back(&offer);
    for (const EventOfferInfo& offer : EventOffers) all.push_back(&offer);
    return all;
}

// ---- Finding by name ---------------------------------------------------------------------------------

template <class Record>
static const Record* FindByName(const std::vector<Record>& records, const std::string& name) {
    const auto found = std::ranges::find(records, name, &Record::Name);
    return name.empty() || found == records.end() ? nullptr : &*found;
}

static std::vector<const PurchaseInfo*> FindPurchases(const std::vector<PurchaseInfo>& purchases,
                                                      std::string PurchaseInfo::*field,
                                                      const std::string& wanted) {
    std::vector<const PurchaseInfo*> found;
    for (const PurchaseInfo& purchase : purchases)
        if (!wanted.empty() && purchase.*field == wanted) found.push_back(&purchase);
    return found;
}

std::vector<std::string> PurchasesConfig::GetPurchaseNames() const {
    std::vector<std::string> names;
    std::set<std::string> known;
    for (const PurchaseInfo& purchase : Purchases)
        if (known.insert(purchase.Name).second) names.push_back(purchase.Name);
    return names;
}
std::vector<const PurchaseInfo*> PurchasesConfig::FindPurchasesWithName(const std::string& name) const {
    return FindPurchases(Purchases, &PurchaseInfo::Name, name);
}
std::vector<const PurchaseInfo*> PurchasesConfig::FindPurchasesWithProductId(
    const std::string& productId) const {
    return FindPurchases(Purchases, &PurchaseInfo::ProductId, productId);
}
const PurchaseInfo* PurchasesConfig::FindPurchasesInfoWithName(const std::string& name) const {
    return FindByName(Purchases, name);
}
const PurchaseViewInfo* PurchasesConfig::FindPurchaseViewWithName(const std::string& name) const {
    return FindByName(PurchaseViews, name);
}
const RewardPackInfo* PurchasesConfig::FindRewardPackWithName(const std::string& name) const {
    return FindByName(RewardPacks, name);
}
const UserSegmentInfo* PurchasesConfig::FindUserSegmentWithName(const std::string& name) const {
    return FindByName(Segments, name);
}
const PurchaseGroup* PurchasesConfig::FindPurchaseGroupWithName(const std::string& name) const {
    return FindByName(PurchaseGroups, name);
}
const SpecialOfferViewInfo* PurchasesConfig::FindSpecialOfferViewWithName(const std::string& name) const {
    return FindByName(SpecialOfferViews, name);
}
const SpecialOffersWaveInfo* PurchasesConfig::FindWaveWithName(const std::string& name) const {
    return FindByName(SpecialOffersWaves, name);
}

const TierInfo* PurchasesConfig::GetTierByPrice(float price) const {
    const TierInfo* found = nullptr;
    for (const TierInfo& tier : Tiers)
        if (tier.CheckPrice(price)) found = &tier;
    return found;
}
const TierInfo* PurchasesConfig::GetTierByIndex(int32_t index) const {
    if (Tiers.empty()) return nullptr;
    return &Tiers[static_cast<size_t>(std::clamp<int32_t>(index, 0, static_cast<int32_t>(Tiers.size()) - 1))];
}

}  // namespace Zadodir
