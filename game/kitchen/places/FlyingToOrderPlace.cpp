#include "game/kitchen/places/FlyingToOrderPlace.h"

#include "engine/core/Curve.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/views/WaiterHandHandler.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Vec3;

void FlyingToOrderPlace::Describe(Engine::Fields<FlyingToOrderPlace>& f) {
    f.Base<PlaceCommonViewBase>();
    f.Value("waiter_hand", &FlyingToOrderPlace::WaiterHand);
}

bool FlyingToOrderPlace::IsWaiterBoostActive() {
    return GameState::Instance().Get<LevelController>().BoosterActive(BoosterType::Waiter);
}

void FlyingToOrderPlace::FlyToOrderPlace(const std::vector<FoodModel>& foodsToReceive,
                                         Ref<Engine::Object> finalDst, float initialScale,
                                         const Engine::Curve* customScaleEase) {
    ReceiveFoods(foodsToReceive, true);
    const bool hasHand = IsWaiterBoostActive();
    Zadodir::SetActive(WaiterHand, hasHand);
    if (WaiterHand && hasHand) WaiterHand->Init();

    Ref<Engine::Object> self = &Owner();
    const Vec3 start = self->Position();
    self->SetLocalScale({initialScale, initialScale, initialScale});
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence
        .Append(
            Engine::MoveAlong(self, ConstructPath(start, finalDst ? finalDst->Position() : start), 0.7f, 5))
        .Wait(0.1f)
        .Call({this, &FlyingToOrderPlace::Arrived});
    if (customScaleEase) {
        self->SetLocalScale({});
        _sequence.Insert(0, Engine::ScaleTo(self, 1, FlyingDuration).Ease(*customScaleEase));
    } else {
        _sequence.Insert(0, Engine::ScaleTo(self, initialScale * 0.9f, 0.462f))
            .Insert(0.462f, Engine::ScaleTo(self, 0, 0.331f));
    }
    Motion.Hold(_sequence);
}

void FlyingToOrderPlace::Arrived() {
    if (PoolItem) PoolItem->ReturnToPool();
    FreePlace(false);
}

std::vector<Vec3> FlyingToOrderPlace::ConstructPath(Vec3 startPosition, Vec3 destination) {
    return {{startPosition.X + 0.1f * (destination.X - startPosition.X),
             startPosition.Y + 0.5f * (destination.Y - startPosition.Y), 0},
            destination};
}

// ---- The pool

void FlyingOrdersPool::Init(Ref<KitchenStarter> kitchenStarter) {
    _ks = kitchenStarter;
    Initialize(Owner().GetBelow<FlyingPlacePoolItem>(Engine::Inactive::Include), &Owner(), "FlyingPlace",
               PreheatCount);
}

void FlyingOrdersPool::InitPoolItem(FlyingPlacePoolItem& item) {
    Ref<FlyingToOrderPlace> place = item.FlyingPlace();
    if (!place) return;
    place->Init(*_ks);
    place->PoolItem = &item;
}

void FlyingOrdersPool::Fly(const Engine::Component& from, const std::vector<FoodModel>& foods,
                           Ref<Engine::Object> to, const Engine::Object* scaledBy,
                           const Engine::Curve* customScaleEase) {
    Ref<FlyingPlacePoolItem> item = GetItem(&Owner());
    if (!item || !item->FlyingPlace()) return;
    const Vec3 scale = (scaledBy ? *scaledBy : from.Owner()).LocalScale();
    item->Owner().SetPosition(from.Owner().Position());
    item->FlyingPlace()->FlyToOrderPlace(foods, to, (scale.X + scale.Y + scale.Z) * 0.33f, customScaleEase);
}

}  // namespace Zadodir
