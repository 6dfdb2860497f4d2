// The way of a dish to its guest: whoever serves it asks the one, and is told by the other where it goes.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class FoodsItem;

class IOrderItemCompleter {
public:
    virtual ~IOrderItemCompleter() = default;
    // The foods are taken; this is where they are awaited.
    virtual void OnOrderComplete(Engine::Ref<Engine::Object> completedOrder) = 0;
};

class IOrderController {
public:
    virtual ~IOrderController() = default;
    // True when a guest takes these foods. The sender is told first, if there is one.
    virtual bool TryCompleteOrderItem(const FoodsItem& item,
                                      Engine::Ref<IOrderItemCompleter> orderSender) = 0;
};

}  // namespace Zadodir
