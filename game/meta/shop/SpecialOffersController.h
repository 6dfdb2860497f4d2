// Offers that are open for a while.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class SpecialOffersController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
};

}  // namespace Zadodir
