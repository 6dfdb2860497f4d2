// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/orders/OrderItemView.h"
#include "game/kitchen/orders/OrderView.h"
#include "game/kitchen/orders/TipsView.h"

namespace Zadodir {

void RegisterKitchenOrdersTypes() {
    ADD_TYPES(OrderController, OrderItemController, OrderItemView, OrderLike, OrderSlider, OrderView,
              TipsView);
}

}  // namespace Zadodir
