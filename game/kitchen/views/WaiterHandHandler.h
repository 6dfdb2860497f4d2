// The waiter's hand below a dish that flies to its guest.
#pragma once

#include "game/ui/widgets/GameComponent.h"

namespace Zadodir {

class WaiterHandHandler final : public GameComponent {
public:
    void Init() {}  // begins its movement
};

}  // namespace Zadodir
