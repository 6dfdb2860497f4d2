// The shop's products, which of them this player can buy now, and what they have bought. A purchase begins and ends here.
//
//     purchases.TryStartPurchase(purchase, PlacementType::Shop, offer);     ends with Purchase_Finished
#pragma once

#include <functional>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/shop/IApController.h"
#include "game/meta/shop/PurchasesControllerState.h"

namespace Zadodir {

struct NetworkReachabilityChanged;

class PurchasesController final : public StateControllerOf<PurchasesControllerState, BaseState> {
public:
    static constexpr double UpdatePurchasesInterval = 60;  // seconds of real time

    explicit PurchasesController(GameState& owner);
    ~PurchasesController() override;

    const std::shared_ptr<const PurchasesConfig>& Config() const { return _config; }  // always there
    PurchasesControllerState& Record() const { return *State; }  // shared with the special offers

    // ---- What the player has paid
    bool IsPayer() const { return State->PlayerInfo.IsPayer(); }
    float TotalMoneySpent() const { return State->TotalMoneySpent(); }

    // ---- The catalogue
    bool HideCheaperOffers() const { return _config->HideCheaperOffers; }
    bool SortPriceByDescending() const { return _config->SortPriceByDescending; }
    const Engine::OrderedMap<std::string, SharedPurchase>& ActivePurchases() const {
        return _activePurchases;
    }
    SharedPurchase GetPurchaseInfo(const std::string& name) const;  // what is on sale by that name; or none
    // On sale or not, for what is paid already. Empty for the product: whichever there is.
    SharedPurchase FindPurchase(const std::string& name, const std::string& fullProductId = {}) const;
    bool IsValidPurchase(const PurchaseInfo& purchase) const;  // for this player, now
    SharedPack GetRewardPackForPurchase(const SharedPurchase& purchase) const;
    SharedView GetPurchaseViewByName(const std::string& viewName) const;
    SharedView GetViewForPurchase(const SharedPurchase& purchase, PlacementType placement) const;
    SharedView GetFirstViewForPurchase(const SharedPurchase& purchase) const;
    std::vector<SharedPurchase> GetPurchaseInfosByType(PackType packType) const;
    std::vector<SharedPurchase> GetActivePurchasesWithProductId(const std::string& fullProductId) const;
    // Those that are worth it for this player; dear ones fill up what is missing to the least count.
    std::vector<SharedPurchase> GetBestPurchases(PackType packType, int32_t minHardCount, int32_t minCount,
                                                 int32_t maxCount) const;
    std::string GetPriceString(const std::string& purchaseName) const;  // or empty
    std::string GetStorePrefix() const;
    std::string GetFullProductId(const std::string& shortProductId) const;

    // ---- Price tiers and segments
    const TierInfo* GetCurrentPlayerTier(int32_t tierOffset) const;  // or none
    SharedPurchase GetPurchaseFromGroup(const PurchaseGroup* group, const TierInfo* tier) const;
    bool IsInSegments(const NameList& userSegments) const;  // in one of them, or there are none
    bool IsSuitableSegment(const UserSegmentInfo& segment) const;
    std::vector<const UserSegmentInfo*> GetActiveUserSegments() const;

    // ---- Buying; see PurchaseFlow.cpp
    static bool IsPaidInStore();  // and not through the publisher
    // False when nothing was started. Otherwise Purchase_Started and Purchase_Finished tell the rest.
    bool TryStartPurchase(const SharedPurchase& purchase, PlacementType placement, const SharedOffer& offer);
    bool IsPaying() const { return _store->IsPaying() || _publisher->IsPaying(); }
    // Records the payment and makes its goods due, once for each transaction. Whether the player has them.
    bool ProcessPurchase(const PurchaseResult& result, PlacementType placement);
    // The same by name, for adverts and orders that were lost. The callback runs in the same step.
    void ProcessPurchase(const std::string& productName, const std::string& offerName,
                         const Engine::Callback<>& callback, bool isAd,
                         const std::string& transactionId = {});
    void GiveGift(const std::string& productName, const std::string& transactionId);  // for a code, not money
    bool IsGranted(const std::string& transactionId) const {
        return State->PlayerInfo.HasTransaction(transactionId);
    }

    Tarvik::EventBus<> OnGranted;  // something waits for the player to be shown it

    IApController& Store() const { return *_store; }

    void UpdatePurchases();  // what is on sale

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override;
    void Update() override;

private:
    IApController& Till() const { return IsPaidInStore() ? *_store : *_publisher; }
    void OnNetwork(const NetworkReachabilityChanged& e);
    // To this player, wherever it is shown.
    bool CanBeSold(const PurchaseInfo& purchase) const {
        return !purchase.Disabled && !IsSoldOut(purchase) && !IsBlocked(purchase);
    }
    bool IsSoldOut(const PurchaseInfo& purchase) const;
    bool IsBlocked(const PurchaseInfo& purchase) const;  // by another one that the player has
    bool IsForPlayer(const PurchaseInfo& purchase) const { return IsInSegments(purchase.UserSegments); }
    bool HasView(const PurchaseInfo& purchase) const;
    float HighestPayment() const;
    SharedPurchase GetClosestPurchase(const PurchaseGroup& group) const;

    bool Grant(const SharedPurchase& purchase, float price, const SharedOffer& offer,
               const std::string& transactionId,
               const std::function<void(const std::vector<RewardItemInfo>&)>& atOnce);

    std::shared_ptr<const PurchasesConfig> _config = std::make_shared<PurchasesConfig>();
    Engine::OrderedMap<std::string, SharedPurchase> _activePurchases;
    Engine::Owned<IApController> _store, _publisher;
    double _lastUpdatePurchasesTime = 0;
};

}  // namespace Zadodir
