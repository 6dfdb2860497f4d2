#include "game/kitchen/mechanics/ServingArea.h"

#include "engine/ui/Image.h"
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

Engine::Rect MachineArea::Shape() const {
    const Engine::Object& machine = Owner().GetAbove<Engine::Image>()->Owner();
    const Engine::Rect all = machine.LocalRect();
    const auto corner = [&](float x, float y) {
        return Owner().PointFromWorld(machine.PointToWorld(Engine::Vec3(x, y, 0)));
    };
    const Engine::Vec3 low = corner(all.Left(), all.Bottom()), high = corner(all.Right(), all.Top());
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

}  // namespace Zadodir
