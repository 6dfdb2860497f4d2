// Knows the visitors of the kitchens.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/visitors/VisitorView.h"

namespace Zadodir {

class VisitorsControllerState final : public BaseState {};

class VisitorsController final : public StateControllerOf<VisitorsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // Nobody comes yet.
    std::vector<std::string> GetRestaurantVisitorNames(const std::string& /*restaurant*/,
                                                       bool /*includeSelected*/) const {
        return {};
    }
    std::vector<std::string> GetNonDefaultVisitorNames() const { return {}; }

    // Their views, at hand while a kitchen is open.
    std::vector<Engine::Ref<VisitorViewPoolItem>> GetVisitors(
        const std::vector<std::string>& /*visitorNames*/) const {
        return {};
    }
    void ClearVisitorCache() {}
    Engine::Promise<> CacheRestaurantVisitors(const std::string& /*restaurant*/, bool /*downloadOnly*/) {
        return Engine::Promise<>::Resolved();
    }
};

}  // namespace Zadodir
