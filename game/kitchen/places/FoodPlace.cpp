#include "game/kitchen/places/FoodPlace.h"

#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/TapListener.h"

namespace Zadodir {

using Engine::Ref;

void FoodPlace::Describe(Engine::Fields<FoodPlace>& f) {
    f.Base<PlaceCommonViewBase>();
    f.Value("tap_listener", &FoodPlace::TapListener);
    f.Value("combine_sound", &FoodPlace::CombineSound);
}

void FoodPlace::Init(KitchenStarter& starter) {
    PlaceBase::Init(starter);
    if (!TapListener) TapListener = Get<Zadodir::TapListener>();
    if (TapListener) {
        TapListener->OnTap.Subscribe(this, &FoodPlace::Tapped);
        TapListener->OnTryToThrowAway.Subscribe(this, &FoodPlace::ThrowAwayTapped);
    }
    _orderController = starter.OrderController;
    _flyingOrders = starter.FlyingOrdersPool;
}

void FoodPlace::Tapped() {
    if (IsActive()) OnTap.Fire(this);
}
void FoodPlace::ThrowAwayTapped() {
    if (IsActive()) OnTryToThrowAway.Fire(this);
}

bool FoodPlace::TryCombine(const std::vector<FoodModel>& foods) {
    if (!CanCombine(foods)) return false;
    ReceiveFoods(foods, false);
    PlayCombineSound();
    return true;
}

void FoodPlace::PlayCombineSound() const {
    if (CombineSound.IsValid()) SoundHelper::PlaySound(CombineSound);
}

bool FoodPlace::TryServe() {
    return !IsEmpty() && _orderController && _orderController->TryCompleteOrderItem(FoodsItem(Info()), this);
}

void FoodPlace::OnOrderComplete(Ref<Engine::Object> completedOrder) {
    if (_flyingOrders) _flyingOrders->Fly(*this, FoodModels(), completedOrder);
    FreePlace(true);
}

// Food that comes here by a tap elsewhere, for example on a box, flies in from there.
void FoodPlace::LetFlyIn(size_t count) {
    const Ref<Zadodir::TapListener> tapped = Zadodir::TapListener::Answering();
    if (!tapped || Owner().IsBelow(tapped->Owner())) return;
    const auto& foods = PlaceInfo.Item.Foods;
    for (size_t i = foods.size() - std::min(count, foods.size()); i < foods.size(); ++i)
        foods[i]->FlyIn(tapped->Owner().Position());
}

void FoodPlace::OnFoodAdd(const std::vector<FoodModel>& foods) {
    LetFlyIn(foods.size());
    if (TapListener) TapListener->SetCharred(ContainsBurnt());
    PlaceBase::OnFoodAdd(foods);
    OnFoodPlaced.Fire(this);
}

void FoodPlace::OnFreePlace(const std::vector<FoodModel>& foodModels) {
    if (TapListener) TapListener->SetCharred(false);
    PlaceBase::OnFreePlace(foodModels);
    OnPlaceFreed.Fire(this);
}

}  // namespace Zadodir
