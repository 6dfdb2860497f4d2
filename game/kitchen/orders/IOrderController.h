// Interfaces through which a place serves its food to a guest.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class FoodsItem;

class IOrderItemCompleter {
public:
    virtual ~IOrderItemCompleter() = default;
    // Called when the foods are taken; `completedOrder` is where they have to fly.
    virtual void OnOrderComplete(Engine::Ref<Engine::Object> completedOrder) = 0;
};

class IOrderController {
public:
    virtual ~IOrderController() = default;
    // True if a guest takes the foods. If there is an `orderSender`, it has then been told where they go.
    virtual bool TryCompleteOrderItem(const FoodsItem& item,
                                      Engine::Ref<IOrderItemCompleter> orderSender) = 0;
};

}  // namespace Zadodir
