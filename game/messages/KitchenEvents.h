// Events for the kitchen, such as those for its food, orders, guests and combos.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Referable.h"
#include "game/kitchen/orders/OrderItemModel.h"

namespace Engine {
class Object;
}

namespace Zadodir {

class FoodController;
class IPlace;
class OrderItemController;
class PlaceBase;
class VisitorOrderController;

struct OnPauseChanged {
    bool IsPaused;
};

// ---- Places

struct EventPlaceBase {
    Engine::Ref<IPlace> Place;
};
struct PlaceBase_PlaceReceivedFood : EventPlaceBase {
    std::vector<FoodModel> Foods;
};
struct PlaceBase_PlaceFreed : EventPlaceBase {
    std::vector<FoodModel> FoodModels;
};

// Fired after PlaceBase_PlaceReceivedFood if the place now contains burnt food.
struct Kitchen_BurnFood {
    Engine::Ref<Zadodir::PlaceBase> PlaceBase;
};
// Fired while the place still has the food; PlaceBase_PlaceFreed follows.
struct Kitchen_TrashFood {
    Engine::Ref<Zadodir::PlaceBase> PlaceBase;
};

// ---- Orders

struct Order_CompleteOrderItem {
    Zadodir::OrderItemModel ServedFoodModel;  // empty when a tester has completed the order
    Zadodir::OrderItemModel OrderItemModel;
};
struct Order_FailedOrderItem {
    Engine::Ref<OrderItemController> Item;
};
struct Order_Free {};  // a seat is free for the next guest

// ---- Guests

struct Visitor_Spawned {  // a guest has taken a seat and ordered
    Engine::Ref<Zadodir::VisitorOrderController> VisitorOrderController;
};
struct Visitor_LikeReceived {};
struct Visitor_ItemCompleted {
    bool IsLastDish;
    std::string VisitorName;
};
// A guest has run out of patience in a level that doesn't allow this.
struct Visitor_LeavingLimit {
    Engine::Ref<Zadodir::VisitorOrderController> VisitorOrderController;
};
struct Visitor_LastVisitorLeft {};

// ---- Combo

struct Combo_StepChanged {
    int32_t Step;  // counts from 0; -1 when the combo has ended
    int32_t Money;
    float Cooldown;  // after so many seconds without a served dish, the combo ends
};
struct Combo_StepView {
    int32_t Step;
};

// ---- Moments for views and sounds

struct Kitchen_StartCompleteOrderItem {};
struct Kitchen_TipsReceived {};
struct Kitchen_ProgressChanged {};
struct Kitchen_UpgradeEffect {};
struct Kitchen_TapInVain {};
struct KitchenBack_Snapshot {};  // the scene's picture is taken now, as a level is about to be loaded

// ---- Never fired

struct Kitchen_FoodReady {};
struct Order_Shown {};
struct PlaceBase_PlaceChangeState : EventPlaceBase {};
struct FoodHolder_RequestFood {
    std::vector<FoodModel> Foods;
    Engine::Ref<Engine::Object> ReceiverTransform;
};
struct FoodHolder_RequestFoodByName {
    std::vector<std::string> Foods;
    Engine::Ref<Engine::Object> ReceiverTransform;
};
struct FoodHolder_SendFood {
    std::vector<Engine::Ref<FoodController>> Foods;
    Engine::Ref<Engine::Object> ReceiverTransform;
};

}  // namespace Zadodir
