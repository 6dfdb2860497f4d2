// Calls for whoever is slow: what stands ready while a guest waits for it hops until it is served, or the next topping
// might land on it.
#pragma once

#include "game/kitchen/places/FoodPlace.h"

namespace Zadodir {

class VisitorsHolder;

class ReadyDishes final : public BaseKitchenComponent {
public:
    static constexpr float Every = 3;  // seconds between two hops, and before the first

    static void Describe(Engine::Fields<ReadyDishes>&) {}
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    using Places = std::vector<Engine::Ref<FoodPlace>>;

    Engine::Task Call();
    Places FindReady() const;  // one place for each dish that is awaited

    Engine::Ref<VisitorsHolder> _guests;
};

}  // namespace Zadodir
