// Knows the visitors of the kitchens.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class VisitorsControllerState final : public BaseState {};

class VisitorsController final : public StateControllerOf<VisitorsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
