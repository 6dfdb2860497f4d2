#include "game/meta/shop/PurchasesController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"
#include "engine/time/Clock.h"
#include "framework/app/DeviceTools.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AppEvents.h"
#include "game/meta/shop/FakeIapController.h"
#include "game/meta/shop/PublisherIapController.h"
#include "game/meta/shop/StoreIapController.h"
#include "services/store/LocalStore.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Log;
using Tarvik::LogTag;

static Services::Store* PlatformStore() {
    if (Services::Store::Exists()) return &Services::Store::Current();
    const bool isLocal = Configs::Current().Store == StoreKind::Local;
    return isLocal ? &Tarvik::SingleInstance<Services::LocalStore>::Instance() : nullptr;
}

PurchasesController::PurchasesController(GameState& owner) : StateControllerOf(owner) {
    if (Configs::Current().Store == StoreKind::Free)
        _store = Engine::MakeOwned<FakeIapController>();
    else
        _store = Engine::MakeOwned<StoreIapController>(*this, PlatformStore());
    _publisher = Engine::MakeOwned<PublisherIapController>();
}
PurchasesController::~PurchasesController() = default;

// ---- Called by GameState -----------------------------------------------------------------------------

void PurchasesController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}

void PurchasesController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    if (!Tarvik::IConfigsLoader::Exists()) return;
    if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<PurchasesConfig>()) _config = latest;
}

void PurchasesController::PostLoad() {
    StateControllerOf::PostLoad();
    UpdatePurchases();
    const Engine::Ref<PurchasesController> self = this;
    const auto completed = [self](const PurchaseResult& result, PlacementType placement) {
        return self && self->ProcessPurchase(result, placement);
    };
    _publisher->Initialize(completed);
    _store->Initialize(completed);
    Tarvik::EventManager::Subscribe<NetworkReachabilityChanged>(this, &PurchasesController::OnNetwork);
}

// `IsReady` initialises a store that couldn't be reached before.
void PurchasesController::OnNetwork(const NetworkReachabilityChanged& e) {
    if (e.IsAvailable()) _store->IsReady();
}

void PurchasesController::Update() {
    StateControllerOf::Update();
    if (Engine::Clock::Current().RealTime() > _lastUpdatePurchasesTime + UpdatePurchasesInterval)
        UpdatePurchases();
}

// ---- What is on sale ---------------------------------------------------------------------------------

void PurchasesController::UpdatePurchases() {
    _lastUpdatePurchasesTime = Engine::Clock::Current().RealTime();
    _activePurchases.clear();
    for (const PurchaseInfo& purchase : _config->Purchases)
        if (!_activePurchases.Contains(purchase.Name) && IsValidPurchase(purchase))
            _activePurchases.Set(purchase.Name, PartOf(_config, &purchase));
}

bool PurchasesController::IsValidPurchase(const PurchaseInfo& purchase) const {
    return CanBeSold(purchase) && IsForPlayer(purchase) && HasView(purchase);
}

bool PurchasesController::IsSoldOut(const PurchaseInfo& purchase) const {
    return purchase.BuyCount > 0 && State->PlayerInfo.GetPurchaseCount(purchase.Name) >= purchase.BuyCount;
}
bool PurchasesController::IsBlocked(const PurchaseInfo& purchase) const {
    return std::ranges::any_of(purchase.BlockPurchases, [&](const NameContainer& other) {
        return State->PlayerInfo.HasPurchase(other.Name);
    });
}
bool PurchasesController::HasView(const PurchaseInfo& purchase) const {
    return std::ranges::any_of(purchase.Views, [&](const NameContainer& view) {
        return _config->FindPurchaseViewWithName(view.Name);
    });
}

// ---- Segments ----------------------------------------------------------------------------------------

bool PurchasesController::IsInSegments(const NameList& userSegments) const {
    return userSegments.empty() || std::ranges::any_of(userSegments, [&](const NameContainer& name) {
               const UserSegmentInfo* segment = _config->FindUserSegmentWithName(name.Name);
               return segment && IsSuitableSegment(*segment);
           });
}

bool PurchasesController::IsSuitableSegment(const UserSegmentInfo& segment) const {
    const auto fits = [](const std::vector<ConditionalValue>& conditions, int32_t value) {
        return std::ranges::all_of(conditions, [value](const auto& each) { return each.CheckValue(value); });
    };
    const TimeController& time = Owner().Get<TimeController>();
    const auto fitsDaysSince = [&](const std::vector<ConditionalValue>& conditions, DateTime moment) {
        if (conditions.empty()) return true;
        if (moment == DateTime() || !time.IsAvailable()) return false;
        return fits(conditions,
                    static_cast<int32_t>((time.InterpolatedTime() - moment) / Engine::TicksPerDay));
    };
    const PaymentInfo* last = State->PlayerInfo.GetLastPurchase();
    return fits(segment.Level, Owner().Get<ProgressController>().FinishedLevelsCount()) &&
           fits(segment.TotalMoneySpent, static_cast<int32_t>(TotalMoneySpent())) &&
           segment.CountryInfo.IsAllowed(Owner().Get<GeoInformationController>().UserCountryCode()) &&
           segment.StoreInfo.IsAllowed(Tarvik::StoreDetector::CurrentStore) &&
           fitsDaysSince(segment.DaysSinceStarterPack, State->StarterPackShowDate) &&
           fitsDaysSince(segment.DaysSinceLastPurchase, last ? last->Timestamp : DateTime());
}

std::vector<const UserSegmentInfo*> PurchasesController::GetActiveUserSegments() const {
    std::vector<const UserSegmentInfo*> active;
    for (const UserSegmentInfo& segment : _config->Segments)
        if (IsSuitableSegment(segment)) active.push_back(&segment);
    return active;
}

// ---- The catalogue -----------------------------------------------------------------------------------

SharedPurchase PurchasesController::GetPurchaseInfo(const std::string& name) const {
    const SharedPurchase* active = _activePurchases.Find(name);
    return active && !name.empty() ? *active : nullptr;
}

SharedPurchase PurchasesController::FindPurchase(const std::string& name,
                                                 const std::string& fullProductId) const {
    const SharedPurchase active = GetPurchaseInfo(name);
    const auto isThat = [&](const PurchaseInfo& purchase) {
        return GetFullProductId(purchase.ProductId) == fullProductId;
    };
    if (active && (fullProductId.empty() || isThat(*active))) return active;
    for (const PurchaseInfo* variant : _config->FindPurchasesWithName(name))
        if (isThat(*variant)) return PartOf(_config, variant);
    return active ? active : PartOf(_config, _config->FindPurchasesInfoWithName(name));
}

// If the pack of `purchase` is missing, uses the pack of the first purchase with the same name in the
// catalogue: the player may have paid already.
SharedPack PurchasesController::GetRewardPackForPurchase(const SharedPurchase& purchase) const {
    if (!purchase) return nullptr;
    if (const RewardPackInfo* pack = _config->FindRewardPackWithName(purchase->RewardName))
        return PartOf(_config, pack);
    const PurchaseInfo* first = _config->FindPurchasesInfoWithName(purchase->Name);
    return first ? PartOf(_config, _config->FindRewardPackWithName(first->RewardName)) : nullptr;
}

SharedView PurchasesController::GetPurchaseViewByName(const std::string& viewName) const {
    return PartOf(_config, _config->FindPurchaseViewWithName(viewName));
}

template <class Fits>
static SharedView FirstView(const PurchasesController& purchases, const SharedPurchase& purchase,
                            const Fits& fits) {
    if (!purchase) return nullptr;
    for (const NameContainer& name : purchase->Views)
        if (SharedView view = purchases.GetPurchaseViewByName(name.Name);
            view && !view->Disabled && fits(*view))
            return view;
    return nullptr;
}
SharedView PurchasesController::GetViewForPurchase(const SharedPurchase& purchase,
                                                   PlacementType placement) const {
    return FirstView(*this, purchase, [=](const auto& view) { return view.Placement == placement; });
}
SharedView PurchasesController::GetFirstViewForPurchase(const SharedPurchase& purchase) const {
    return FirstView(*this, purchase, [](const auto&) { return true; });
}

std::vector<SharedPurchase> PurchasesController::GetPurchaseInfosByType(PackType packType) const {
    std::vector<SharedPurchase> found;
    for (const auto& [name, purchase] : _activePurchases)
        if (purchase->PackType == packType) found.push_back(purchase);
    return found;
}

std::vector<SharedPurchase> PurchasesController::GetActivePurchasesWithProductId(
    const std::string& fullProductId) const {
    std::vector<SharedPurchase> found;
    for (const auto& [name, purchase] : _activePurchases)
        if (GetFullProductId(purchase->ProductId) == fullProductId) found.push_back(purchase);
    return found;
}

std::vector<SharedPurchase> PurchasesController::GetBestPurchases(PackType packType, int32_t minHardCount,
                                                                  int32_t minCount, int32_t maxCount) const {
    std::vector<SharedPurchase> candidates = GetPurchaseInfosByType(packType);
    std::erase_if(candidates, [&](const SharedPurchase& purchase) {
        const SharedPack pack = GetRewardPackForPurchase(purchase);
        return !pack || pack->HardCurrencyCount() < minHardCount;
    });
    const float highest = HighestPayment();
    const auto isCheap = [&](const SharedPurchase& purchase) {
        return purchase->PriceTier < highest || Engine::Approximately(purchase->PriceTier, highest);
    };
    std::vector<SharedPurchase> best;
    for (const SharedPurchase& purchase : candidates)
        if (std::ssize(best) < maxCount && !(HideCheaperOffers() && isCheap(purchase)))
            best.push_back(purchase);
    std::ranges::stable_sort(candidates, std::greater(), [](const auto& each) { return each->PriceTier; });
    for (const SharedPurchase& purchase : candidates)
        if (std::ssize(best) < minCount && !Tarvik::Contains(best, purchase)) best.push_back(purchase);
    return best;
}

std::string PurchasesController::GetPriceString(const std::string& purchaseName) const {
    return Till().GetPrice(GetPurchaseInfo(purchaseName));
}

std::string PurchasesController::GetStorePrefix() const {
    const auto prefix = std::ranges::find(_config->ProductIdPrefixes, Tarvik::StoreDetector::CurrentStore,
                                          &ProductIdPrefixInfo::Store);
    return prefix == _config->ProductIdPrefixes.end() ? "" : prefix->Prefix;
}
std::string PurchasesController::GetFullProductId(const std::string& shortProductId) const {
    return GetStorePrefix() + shortProductId;
}

// ---- Price tiers -------------------------------------------------------------------------------------

float PurchasesController::HighestPayment() const {
    const PaymentInfo* highest = State->PlayerInfo.GetPurchaseWithMaxPrice();
    return highest ? highest->Price : 0;
}

const TierInfo* PurchasesController::GetCurrentPlayerTier(int32_t tierOffset) const {
    const TierInfo* tier = IsPayer() ? _config->GetTierByPrice(HighestPayment()) : _config->GetTierByIndex(0);
    return tier && tierOffset != 0 ? _config->GetTierByIndex(tier->Index + tierOffset) : tier;
}

SharedPurchase PurchasesController::GetPurchaseFromGroup(const PurchaseGroup* group,
                                                         const TierInfo* tier) const {
    static constexpr const char* Name = "PurchasesController.GetPurchaseFromGroup: ";
    if (!group) {
        Log::TraceError(LogTag::IAP, std::string(Name) + "purchaseGroup is null");
        return nullptr;
    }
    if (group->Purchases.size() == 1) return GetPurchaseInfo(group->Purchases[0].Name);
    if (group->Purchases.empty()) {
        Log::TraceError(LogTag::IAP, std::string(Name) + "purchaseGroup.Purchases is empty");
        return nullptr;
    }
    if (tier)
        for (const NameContainer& name : group->Purchases)
            if (SharedPurchase purchase = GetPurchaseInfo(name.Name);
                purchase && tier->CheckPrice(purchase->PriceTier))
                return purchase;
    return GetClosestPurchase(*group);
}

SharedPurchase PurchasesController::GetClosestPurchase(const PurchaseGroup& group) const {
    const auto distance = [highest = HighestPayment()](const SharedPurchase& purchase) {
        return std::abs(purchase->PriceTier - highest);
    };
    SharedPurchase closest;
    for (const NameContainer& name : group.Purchases)
        if (SharedPurchase purchase = GetPurchaseInfo(name.Name);
            purchase && (!closest || distance(purchase) <= distance(closest)))
            closest = purchase;
    if (!closest)
        Log::TraceErrorFormat(LogTag::IAP,
                              "PurchasesController.GetClosestPurchase: purchase for group '{0}' not found",
                              group.Name);
    return closest;
}

}  // namespace Zadodir
