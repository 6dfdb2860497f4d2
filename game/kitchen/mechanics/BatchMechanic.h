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

    virtual bool HandOut(const Foods& batch) = 0;  // false if there is no room for the batch
    virtual bool CanStart() const { return true; }
    virtual void Tapped();
    void Cook();  // starts a batch; does nothing if the place isn't empty

    // Hands food out as soon as it is ready. If there is no room for the food, it is lost, so that the machine never
    // waits.
    void HandOutWhenReady();
    // A tap starts the cooking, or hands out the food. Unless `leavesByItself`, the food can be thrown away.
    void CookByTap(bool leavesByItself);

private:
    void OnStateChanged(const FoodPlaceState& e);
};

}  // namespace Zadodir
