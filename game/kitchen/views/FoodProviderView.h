// How a box with ingredients looks.
#pragma once

#include "game/ui/widgets/GameComponent.h"

namespace Zadodir {

class FoodProvider;

class FoodProviderView : public GameComponent {
public:
    virtual void Setup(bool enable, FoodProvider& /*provider*/) { SetActive(enable); }
};

}  // namespace Zadodir
