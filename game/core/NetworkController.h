// Whether the network can be reached.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class NetworkController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
};

}  // namespace Zadodir
