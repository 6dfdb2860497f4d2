// The configs of the kitchens.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class KitchenController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
};

}  // namespace Zadodir
