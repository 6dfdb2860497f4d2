// Base of machines that cook one batch at a time in a single place.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class BatchMechanic : public KitchenMechanic {
public:
    FoodModel RawFoodName;
    Engine::Ref<BaseCookingPlace> CookingPlace;

    static void Describe(Engine::Fields<BatchMechanic>& f);

protected:
    void Connect() override { CookingPlace->Setup(MachineName); }

    // If this returns false after a tap, the food stays in the machine.
    virtual bool HandOut(const Foods& batch) = 0;
    virtual bool CanStart() const { return true; }
    virtual void Tapped();
    void Cook();  // starts a batch; does nothing if the place isn't empty

    // Hands food out as soon as it is ready. Food for which there is no room is lost.
    void HandOutWhenReady();
    // A tap starts the cooking, or hands out the ready food. With `leavesByItself`, ready food is handed out
    // without a tap.
    void CookByTap(bool leavesByItself);

private:
    void OnStateChanged(const FoodPlaceState& e);
};

}  // namespace Zadodir
