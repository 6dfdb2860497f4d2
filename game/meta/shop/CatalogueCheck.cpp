#include "game/meta/shop/CatalogueCheck.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

namespace {

class CatalogueCheck {
public:
    CatalogueCheck(const PurchasesConfig& catalogue, const DefsConfig& defs)
        : _catalogue(catalogue), _defs(defs) {}

    std::vector<std::string> Run() {
        for (const PurchaseInfo& purchase : _catalogue.Purchases) CheckPurchase(purchase);
        for (const PurchaseGroup& group : _catalogue.PurchaseGroups)
            for (const NameContainer& purchase : group.Purchases)
                CheckName(group.Name, "purchase", purchase.Name,
                          _catalogue.FindPurchasesInfoWithName(purchase.Name));
        for (const SpecialOfferInfo* offer : _catalogue.SpecialOffers()) CheckOffer(*offer);
        CheckWords();
        return std::move(_mistakes);
    }

private:
    void CheckName(const std::string& user, const char* what, const std::string& name, const void* found) {
        if (!found) _mistakes.push_back(Engine::Format("{0}: there is no {1} \"{2}\"", user, what, name));
    }
    void CheckSegments(const std::string& user, const NameList& segments) {
        for (const NameContainer& segment : segments)
            CheckName(user, "segment", segment.Name, _catalogue.FindUserSegmentWithName(segment.Name));
    }

    void CheckPurchase(const PurchaseInfo& purchase) {
        const RewardPackInfo* pack = _catalogue.FindRewardPackWithName(purchase.RewardName);
        CheckName(purchase.Name, "reward pack", purchase.RewardName, pack);
        if (pack && pack->Rewards.empty()) _mistakes.push_back(purchase.Name + " grants nothing");
        for (const NameContainer& name : purchase.Views) {
            const PurchaseViewInfo* view = _catalogue.FindPurchaseViewWithName(name.Name);
            CheckName(purchase.Name, "view", name.Name, view);
            if (view) CheckPromises(purchase, *view);
        }
        for (const NameContainer& other : purchase.BlockPurchases)
            CheckName(purchase.Name, "purchase", other.Name,
                      _catalogue.FindPurchasesInfoWithName(other.Name));
        CheckSegments(purchase.Name, purchase.UserSegments);
        // Purchases that are paid with adverts are recognised by "_ad", in some places in the name and in
        // others in the product id, so the two must agree.
        const bool isForAdvert = purchase.Name.find("_ad") != std::string::npos;
        if (isForAdvert != (purchase.ProductId.find("_ad") != std::string::npos))
            _mistakes.push_back(purchase.Name +
                                ": either its name and its product id have \"_ad\", or neither");
        if (isForAdvert != (purchase.PriceTier <= 0))
            _mistakes.push_back(purchase.Name + " must have a price, or \"_ad\" in its name");
    }

    // ---- Discounts

    // The highest price of one gem or coin, among the packs that have nothing else.
    float PriceOf(CurrencyType currency) const {
        float price = 0;
        for (const PurchaseInfo& purchase : _catalogue.Purchases) {
            const RewardPackInfo* pack = _catalogue.FindRewardPackWithName(purchase.RewardName);
            const int32_t count = pack ? pack->CurrencyCount(currency) : 0;
            if (count > 0 && pack->Rewards.size() == 1)
                price = std::max(price, purchase.PriceTier / static_cast<float>(count));
        }
        return price;
    }

    // A rough value in gems, by the prices in `_defs`; 0 for most types of rewards. Endless energy counts as
    // the energy that regenerates in its time.
    float GemsFor(const RewardItemInfo& reward) const {
        const auto count = static_cast<float>(reward.Value);
        float gems = 0;
        if (reward.Type == RewardItemType::Booster)
            for (const BoosterInfo& booster : _defs.BoosterInfos)
                if (Engine::EnumName(booster.Type) == reward.Name)
                    gems = count * static_cast<float>(booster.GetPackPrice(false)) /
                           static_cast<float>(booster.GetPackParts(false));
        const EnergyInfo& energy = _defs.EnergyInfo;
        if (reward.Type == RewardItemType::EndlessEnergy && !energy.EnergyPackages.empty())
            gems = count / energy.AddEnergyTime.Minutes() *
                   static_cast<float>(energy.EnergyPackages.back().Price) /
                   static_cast<float>(energy.EnergyPackages.back().EnergyAmount);
        return gems;
    }

    // The value of the goods, at the prices of `PriceOf` and `GemsFor`, divided by the price of `purchase`.
    float ValueOf(const PurchaseInfo& purchase) const {
        const RewardPackInfo* pack = _catalogue.FindRewardPackWithName(purchase.RewardName);
        if (!pack || purchase.PriceTier <= 0) return 0;
        auto gems = static_cast<float>(pack->HardCurrencyCount());
        for (const RewardItemInfo& reward : pack->Rewards) gems += GemsFor(reward);
        return (gems * PriceOf(CurrencyType::Hard) +
                static_cast<float>(pack->SoftCurrencyCount()) * PriceOf(CurrencyType::Soft)) /
               purchase.PriceTier;
    }

    void CheckPromises(const PurchaseInfo& purchase, const PurchaseViewInfo& view) {
        const float value = ValueOf(purchase);
        const int32_t discount = value > 1 ? static_cast<int32_t>(std::lround(100 - 100 / value)) : 0;
        if (view.Discount > discount)
            _mistakes.push_back(
                Engine::Format("{0}: its discount is {1} %, not {2} %", view.Name, discount, view.Discount));
        if (view.Badge != LabelType::Best) return;
        for (const PurchaseInfo& other : _catalogue.Purchases)
            if (other.PackType == purchase.PackType && ValueOf(other) > value)
                _mistakes.push_back(view.Name + ": " + other.Name + " is of better value");
    }

    // ---- Offers

    // True if the level conditions of the offer's segments admit a player with `LevelsInPeace - 1` finished
    // levels.
    bool IsForBeginners(const SpecialOfferInfo& offer) const {
        static constexpr int32_t LevelsInPeace = 10;
        return offer.UserSegments.empty() ||
               std::ranges::any_of(offer.UserSegments, [&](const NameContainer& name) {
                   const UserSegmentInfo* segment = _catalogue.FindUserSegmentWithName(name.Name);
                   return segment && std::ranges::all_of(segment->Level, [](const ConditionalValue& level) {
                              return level.CheckValue(LevelsInPeace - 1);
                          });
               });
    }

    // Two offers with the same character and phrase would look like a repeated one.
    void CheckWords() {
        const auto& views = _catalogue.SpecialOfferViews;
        for (auto view = views.begin(); view != views.end(); ++view) {
            const auto other = std::find_if(views.begin(), view, [&](const SpecialOfferViewInfo& each) {
                return each.Character == view->Character && each.PhraseType == view->PhraseType;
            });
            if (other != view && !view->PhraseType.empty())
                _mistakes.push_back(view->Name + ": " + other->Name +
                                    " has the same person with the same words");
        }
    }

    void CheckOffer(const SpecialOfferInfo& offer) {
        CheckName(offer.Name, "view", offer.View, _catalogue.FindSpecialOfferViewWithName(offer.View));
        CheckSegments(offer.Name, offer.UserSegments);
        if (IsForBeginners(offer))
            _mistakes.push_back(offer.Name + " comes in the first minutes of the game");
        const auto offers = _catalogue.SpecialOffers();
        for (const NameContainer& other : offer.BlockSpecialOffers)
            if (std::ranges::find(offers, other.Name, &SpecialOfferInfo::Name) == offers.end())
                CheckName(offer.Name, "offer", other.Name, nullptr);
        for (const PurchaseLink& link : offer.PurchaseLinks)
            if (link.GroupName.empty())
                CheckName(offer.Name, "purchase", link.PurchaseName,
                          _catalogue.FindPurchasesInfoWithName(link.PurchaseName));
            else
                CheckName(offer.Name, "group", link.GroupName,
                          _catalogue.FindPurchaseGroupWithName(link.GroupName));
    }

    const PurchasesConfig& _catalogue;
    const DefsConfig& _defs;
    std::vector<std::string> _mistakes;
};

}  // namespace

std::vector<std::string> MistakesInCatalogue(const PurchasesConfig& catalogue, const DefsConfig& defs) {
    return CatalogueCheck(catalogue, defs).Run();
}

}  // namespace Zadodir
