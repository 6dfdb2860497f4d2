// The waiter's hand under a dish that flies to its guest.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

class WaiterHandHandler final : public GameComponent {
public:
    std::string SkeletalAnimationName;
    bool LoopAnimation = false;
    bool HideAnimationOnEnd = false;

    void Init();  // starts the animation for a new flight

    static void Describe(Engine::Fields<WaiterHandHandler>& f);

private:
    void Reset();

    KitchenMotion _motion;
};

}  // namespace Zadodir
