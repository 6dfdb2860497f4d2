#include "game/kitchen/views/ReadyDishes.h"

#include "engine/object/Scene.h"
#include "framework/utils/Collections.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/visitors/VisitorsHolder.h"

namespace Zadodir {

void ReadyDishes::Init(KitchenStarter& starter) {
    _guests = starter.VisitorsHolder;
    if (_guests) Run(Call());
}

Engine::Task ReadyDishes::Call() {
    Places before;
    while (true) {
        co_await KitchenSeconds(Every);
        Places ready = FindReady();
        for (const Engine::Ref<FoodPlace>& place : ready)
            if (Tarvik::Contains(before, place)) place->ShakeAnimStart();
        before = std::move(ready);
    }
}

ReadyDishes::Places ReadyDishes::FindReady() const {
    Places ready;
    if (!_guests) return ready;
    const auto places = Engine::Scenes::Current().All<FoodPlace>();
    for (const OrderStruct& order : _guests->OpenOrders()) {
        const auto found = std::ranges::find_if(places, [&](const Engine::Ref<FoodPlace>& place) {
            return order.OrderController && order.OrderController->Equals(place->Info()) &&
                   !Tarvik::Contains(ready, place);
        });
        if (found != places.end()) ready.push_back(*found);
    }
    return ready;
}

}  // namespace Zadodir
