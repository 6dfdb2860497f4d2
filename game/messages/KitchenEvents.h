// What happens in a running level: to its foods, places, orders and guests.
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
    std::vector<FoodModel> Foods;  // those just added
};
struct PlaceBase_PlaceFreed : EventPlaceBase {
    std::vector<FoodModel> FoodModels;  // those that were there
};

// The place has received food and holds something burnt now. Follows PlaceBase_PlaceReceivedFood.
struct Kitchen_BurnFood {
    Engine::Ref<Zadodir::PlaceBase> PlaceBase;
};
// The place still holds what is thrown away; PlaceBase_PlaceFreed follows.
struct Kitchen_TrashFood {
    Engine::Ref<Zadodir::PlaceBase> PlaceBase;
};

// ---- Orders

struct Order_CompleteOrderItem {
    Zadodir::OrderItemModel ServedFoodModel;  // empty when nothing had to be served
    Zadodir::OrderItemModel OrderItemModel;
};
struct Order_FailedOrderItem {
    Engine::Ref<OrderItemController> Item;
};
struct Order_Free {};  // the guest is sent away

// ---- Guests

struct Visitor_Spawned {  // has taken a seat and ordered
    Engine::Ref<Zadodir::VisitorOrderController> VisitorOrderController;
};
struct Visitor_LikeReceived {};
struct Visitor_ItemCompleted {
    bool IsLastDish;
    std::string VisitorName;
};
// Out of patience where that loses the level.
struct Visitor_LeavingLimit {
    Engine::Ref<Zadodir::VisitorOrderController> VisitorOrderController;
};
struct Visitor_LastVisitorLeft {};

// ---- Combo

struct Combo_StepChanged {
    int32_t Step;    // counts from 0; -1 when the combo has ended
    int32_t Money;   // that this step brings
    float Cooldown;  // seconds that it lasts
};
struct Combo_StepView {  // the new step can be seen
    int32_t Step;
};

// ---- Moments that can be seen or heard

struct Kitchen_StartCompleteOrderItem {};
struct Kitchen_TipsReceived {};
struct Kitchen_ProgressChanged {};
struct Kitchen_UpgradeEffect {};
struct Kitchen_TapInVain {};     // a machine has nothing to give now, and no room
struct KitchenBack_Snapshot {};  // the last moment to take a picture of the scene before a level starts

// ---- Nobody fires these.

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
