// The waiter's hand below a dish that flies to its guest.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

class WaiterHandHandler final : public GameComponent {
public:
    std::string SkeletalAnimationName;
    bool LoopAnimation = false;
    bool HideAnimationOnEnd = false;

    void Init();  // begins its movement, for each flight anew

    static void Describe(Engine::Fields<WaiterHandHandler>& f);

private:
    void Reset();

    KitchenMotion _motion;
};

}  // namespace Zadodir
