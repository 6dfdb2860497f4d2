// Knows the guests of each restaurant and those whom the player has collected, and keeps the loaded templates
// of guests.
#pragma once

#include "engine/assets/Template.h"
#include "engine/time/Promise.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/visitors/VisitorView.h"
#include "game/kitchen/visitors/VisitorsConfig.h"

namespace Zadodir {

// Names without duplicates, in the order in which they were added.
class VisitorsControllerState final : public BaseState {
public:
    std::vector<std::string> UnlockedVisitors;
    std::vector<std::string> SelectedVisitors;  // guests who come to every restaurant
    std::vector<std::string> NewVisitors;

    void PostLoad() override;

    static void Describe(Engine::Fields<VisitorsControllerState>& f);
};

class VisitorsController final : public StateControllerOf<VisitorsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Names = std::vector<std::string>;
    using Views = std::vector<Engine::Ref<VisitorViewPoolItem>>;

    // CacheVisitors must load at least this many templates, or all that are missing if those are fewer.
    static constexpr size_t MinimumLoadedVisitorsCount = 5;

    // ---- The player's guests -------------------------------------------------------------------------
    bool IsVisitorUnlocked(const std::string& name) const;
    bool IsVisitorSelected(const std::string& name) const;
    bool IsVisitorViewed(const std::string& name) const;
    int32_t GetSelectedVisitorsAmount() const { return static_cast<int32_t>(State->SelectedVisitors.size()); }
    int32_t GetMaxVisitorsAmount() const { return _config->RestaurantsVisitors.MaxVisitorsPerRestaurant; }
    bool HasMaxVisitors() const { return GetSelectedVisitorsAmount() >= GetMaxVisitorsAmount(); }
    bool HasNewVisitors() const { return !State->NewVisitors.empty(); }
    int32_t GetVisitorUnlockIndex(const std::string& name) const;  // -1 for a locked guest
    std::string GetFirstUnlockedVisitor() const;

    void UnlockVisitor(const std::string& name);
    void LockVisitor(const std::string& name);
    void SetVisitorAsViewed(const std::string& name);
    // Never selects a locked guest, or more guests than the maximum. Also marks the guest as viewed.
    void SetVisitorSelection(const std::string& name, bool selected);

    // ---- All guests ----------------------------------------------------------------------------------
    std::shared_ptr<const std::vector<VisitorInfo>> GetAllVisitorInfos() const;
    std::shared_ptr<const VisitorInfo> GetVisitorInfo(const std::string& name) const;
    Names GetNonDefaultVisitorNames() const;
    // With `includeSelected`, the selected guests come first, and the restaurant's own guests fill the list
    // up to the maximum number. Empty for an unknown restaurant.
    Names GetRestaurantVisitorNames(const std::string& restaurant, bool includeSelected) const;

    // ---- Templates of guests -------------------------------------------------------------------------
    static std::string VisitorBundleName(const std::string& visitorName) { return "Visitor_" + visitorName; }

    Views GetVisitors(const Names& visitorNames) const;  // skips guests whose templates aren't cached
    Views GetRestaurantVisitors(const std::string& restaurant) const {
        return GetVisitors(GetRestaurantVisitorNames(restaurant, true));
    }
    Views GetWindowVisitors() const { return GetVisitors(GetNonDefaultVisitorNames()); }

    void ClearVisitorCache();
    // The promises fail if a bundle can't be loaded.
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
