#include "game/kitchen/mechanics/ServingArea.h"

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

bool ServingArea::Covers(Engine::Vec2 point) const {
    if (!BoxCollider::Covers(point)) return false;
    const Engine::Ref<BatchMechanic> machine = Owner().GetAbove<BatchMechanic>();
    // A tap shortly before the food is ready waits for it here.
    return !machine || machine->CookingPlace->IsCooking() ||
           std::ranges::any_of(Owner().AllBelow<FoodPlace>(),
                               [](const auto& place) { return place->IsDish(); });
}

}  // namespace Zadodir
