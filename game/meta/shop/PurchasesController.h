// Knows which products the player can buy now, starts purchases and grants their goods.
//
//     purchases.TryStartPurchase(purchase, PlacementType::Shop, offer);  // Purchase_Finished has the result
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

    const std::shared_ptr<const PurchasesConfig>& Config() const { return _config; }  // never null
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
    // The variant of the purchase that is on sale now; null if there is none.
    SharedPurchase GetPurchaseInfo(const std::string& name) const;
    // Finds a purchase even if it isn't on sale, since it may be paid already. Prefers the variant with
    // `fullProductId`.
    SharedPurchase FindPurchase(const std::string& name, const std::string& fullProductId = {}) const;
    bool IsValidPurchase(const PurchaseInfo& purchase) const;  // whether this player can buy it now
    SharedPack GetRewardPackForPurchase(const SharedPurchase& purchase) const;
    SharedView GetPurchaseViewByName(const std::string& viewName) const;
    SharedView GetViewForPurchase(const SharedPurchase& purchase, PlacementType placement) const;
    SharedView GetFirstViewForPurchase(const SharedPurchase& purchase) const;
    std::vector<SharedPurchase> GetPurchaseInfosByType(PackType packType) const;
    std::vector<SharedPurchase> GetActivePurchasesWithProductId(const std::string& fullProductId) const;
    // Up to `maxCount` purchases. If `HideCheaperOffers` is set, purchases that cost no more than the
    // player's highest payment are left out, unless they are needed to reach `minCount`.
    std::vector<SharedPurchase> GetBestPurchases(PackType packType, int32_t minHardCount, int32_t minCount,
                                                 int32_t maxCount) const;
    std::string GetPriceString(const std::string& purchaseName) const;
    std::string GetStorePrefix() const;
    std::string GetFullProductId(const std::string& shortProductId) const;

    // ---- Price tiers and segments
    const TierInfo* GetCurrentPlayerTier(int32_t tierOffset) const;
    SharedPurchase GetPurchaseFromGroup(const PurchaseGroup* group, const TierInfo* tier) const;
    // True if the player is in one of the segments, or the list is empty.
    bool IsInSegments(const NameList& userSegments) const;
    bool IsSuitableSegment(const UserSegmentInfo& segment) const;
    std::vector<const UserSegmentInfo*> GetActiveUserSegments() const;

    // ---- Buying (in PurchaseFlow.cpp)
    static bool IsPaidInStore();  // false: through the publisher
    // If it returns true, `Purchase_Finished` reports the result.
    bool TryStartPurchase(const SharedPurchase& purchase, PlacementType placement, const SharedOffer& offer);
    bool IsPaying() const { return _store->IsPaying() || _publisher->IsPaying(); }
    // Records the payment and grants its goods, once for each transaction. Returns whether they are granted,
    // now or before.
    bool ProcessPurchase(const PurchaseResult& result, PlacementType placement);
    // Processes a purchase by its name. Returns whether the goods are granted, now or before; `callback` runs
    // only if they are granted now.
    bool ProcessPurchase(const std::string& productName, const std::string& offerName,
                         const Engine::Callback<>& callback, bool isAd,
                         const std::string& transactionId = {});
    // Grants the goods of a gift code, and records them as a purchase with the price 0.
    void GiveGift(const std::string& productName, const std::string& transactionId);
    bool IsGranted(const std::string& transactionId) const {
        return State->PlayerInfo.HasTransaction(transactionId);
    }

    Tarvik::EventBus<> OnGranted;

    IApController& Store() const { return *_store; }

    void UpdatePurchases();  // finds out which purchases are on sale

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override;
    void Update() override;

private:
    IApController& Till() const { return IsPaidInStore() ? *_store : *_publisher; }
    void OnNetwork(const NetworkReachabilityChanged& e);
    bool CanBeSold(const PurchaseInfo& purchase) const {
        return !purchase.Disabled && !IsSoldOut(purchase) && !IsBlocked(purchase);
    }
    bool IsSoldOut(const PurchaseInfo& purchase) const;
    // True if the player has made a purchase that excludes this one.
    bool IsBlocked(const PurchaseInfo& purchase) const;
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
