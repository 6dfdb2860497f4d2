// Knows who visits the kitchens: the guests of each restaurant, and those whom the player has won and may send to all
// of them. While a kitchen is open it also has their views at hand.
#pragma once

#include "engine/assets/Template.h"
#include "engine/time/Promise.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/visitors/VisitorView.h"
#include "game/kitchen/visitors/VisitorsConfig.h"

namespace Zadodir {

// Names, each once and in the order in which they came.
class VisitorsControllerState final : public BaseState {
public:
    std::vector<std::string> UnlockedVisitors;
    std::vector<std::string> SelectedVisitors;  // come to every restaurant
    std::vector<std::string> NewVisitors;       // the player has not looked at them yet

    void PostLoad() override;

    static void Describe(Engine::Fields<VisitorsControllerState>& f);
};

class VisitorsController final : public StateControllerOf<VisitorsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Names = std::vector<std::string>;
    using Views = std::vector<Engine::Ref<VisitorViewPoolItem>>;

    // With these a kitchen opens though others are missing.
    static constexpr size_t MinimumLoadedVisitorsCount = 5;

    // ---- Whom the player has -------------------------------------------------------------------------
    bool IsVisitorUnlocked(const std::string& name) const;
    bool IsVisitorSelected(const std::string& name) const;
    bool IsVisitorViewed(const std::string& name) const;
    int32_t GetSelectedVisitorsAmount() const { return static_cast<int32_t>(State->SelectedVisitors.size()); }
    int32_t GetMaxVisitorsAmount() const { return _config->RestaurantsVisitors.MaxVisitorsPerRestaurant; }
    bool HasMaxVisitors() const { return GetSelectedVisitorsAmount() >= GetMaxVisitorsAmount(); }
    bool HasNewVisitors() const { return !State->NewVisitors.empty(); }
    int32_t GetVisitorUnlockIndex(const std::string& name) const;  // -1 while locked
    std::string GetFirstUnlockedVisitor() const;                   // empty when there is none

    void UnlockVisitor(const std::string& name);
    void LockVisitor(const std::string& name);
    void SetVisitorAsViewed(const std::string& name);
    // Nothing for one who is locked, or one more than may come.
    void SetVisitorSelection(const std::string& name, bool selected);

    // ---- Whom there is -------------------------------------------------------------------------------
    std::shared_ptr<const std::vector<VisitorInfo>> GetAllVisitorInfos() const;
    std::shared_ptr<const VisitorInfo> GetVisitorInfo(const std::string& name) const;
    Names GetNonDefaultVisitorNames() const;
    // Selected ones come first, and the others fill up what is left of the places. Empty for an unknown restaurant.
    Names GetRestaurantVisitorNames(const std::string& restaurant, bool includeSelected) const;

    // ---- Their views ---------------------------------------------------------------------------------
    static std::string VisitorBundleName(const std::string& visitorName) { return "Visitor_" + visitorName; }

    Views GetVisitors(const Names& visitorNames) const;  // those who were cached
    Views GetRestaurantVisitors(const std::string& restaurant) const {
        return GetVisitors(GetRestaurantVisitorNames(restaurant, true));
    }
    Views GetWindowVisitors() const { return GetVisitors(GetNonDefaultVisitorNames()); }

    void ClearVisitorCache();
    // Fail when something can't be had. Not only to be downloaded, somebody must come, too.
    Engine::Promise<> CacheRestaurantVisitors(const std::string& restaurant, bool downloadOnly);
    Engine::Promise<> CacheWindowVisitors(bool downloadOnly) {
        return CacheVisitors(GetNonDefaultVisitorNames(), downloadOnly);
    }

    void Init() override;
    void TryRefreshConfig() override;

private:
    using ViewTemplate = std::shared_ptr<const Engine::Template>;
    using Cache = Engine::OrderedMap<std::string, ViewTemplate>;

    void LoadConfig();
    Names MissingViews(const Names& names) const;
    Engine::Promise<> CacheVisitors(const Names& names, bool downloadOnly);

    std::shared_ptr<const VisitorsConfig> _config = std::make_shared<const VisitorsConfig>();
    std::shared_ptr<Cache> _visitorViews = std::make_shared<Cache>();
};

}  // namespace Zadodir
