// Knows in which country the player is.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class GeoInformationControllerState final : public BaseState {};

class GeoInformationController final : public StateControllerOf<BaseState, GeoInformationControllerState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
