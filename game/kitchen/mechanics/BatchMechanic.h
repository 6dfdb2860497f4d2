// Base of machines that make one batch at a time in a single place.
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

    virtual bool HandOut(const Foods& batch) = 0;  // false when there is no room
    virtual bool CanStart() const { return true; }
    virtual void Tapped();
    void Cook();  // unless something is there

    // What is ready leaves at once, and is lost when there is no room: the machine never waits.
    void HandOutWhenReady();
    // A tap begins to cook or hands out. What doesn't leave by itself can be thrown away.
    void CookByTap(bool leavesByItself);

private:
    void OnStateChanged(const FoodPlaceState& e);
};

}  // namespace Zadodir
