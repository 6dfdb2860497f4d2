#include "game/meta/shop/CatalogueCheck.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

namespace {

class CatalogueCheck {
public:
    explicit CatalogueCheck(const PurchasesConfig& catalogue) : _catalogue(catalogue) {}

    std::vector<std::string> Run() {
        for (const PurchaseInfo& purchase : _catalogue.Purchases) CheckPurchase(purchase);
        for (const PurchaseGroup& group : _catalogue.PurchaseGroups)
            for (const NameContainer& purchase : group.Purchases)
                CheckName(group.Name, "purchase", purchase.Name,
                          _catalogue.FindPurchasesInfoWithName(purchase.Name));
        for (const SpecialOfferInfo* offer : _catalogue.SpecialOffers()) CheckOffer(*offer);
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
        for (const NameContainer& view : purchase.Views)
            CheckName(purchase.Name, "view", view.Name, _catalogue.FindPurchaseViewWithName(view.Name));
        for (const NameContainer& other : purchase.BlockPurchases)
            CheckName(purchase.Name, "purchase", other.Name,
                      _catalogue.FindPurchasesInfoWithName(other.Name));
        CheckSegments(purchase.Name, purchase.UserSegments);
        // Some look at the name, others at the id.
        const bool isForAdvert = purchase.Name.find("_ad") != std::string::npos;
        if (isForAdvert != (purchase.ProductId.find("_ad") != std::string::npos))
            _mistakes.push_back(purchase.Name +
                                ": either its name and its product id have \"_ad\", or neither");
        if (isForAdvert != (purchase.PriceTier <= 0))
            _mistakes.push_back(purchase.Name + " must have a price, or \"_ad\" in its name");
    }

    // Whoever has just begun is left in peace.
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
    std::vector<std::string> _mistakes;
};

}  // namespace

std::vector<std::string> MistakesInCatalogue(const PurchasesConfig& catalogue) {
    return CatalogueCheck(catalogue).Run();
}

}  // namespace Zadodir
