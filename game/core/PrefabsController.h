// The templates from which a kitchen is built.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class PrefabsController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
};

}  // namespace Zadodir
