#include "game/kitchen/mechanics/KitchenMechanic.h"

#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void KitchenMechanic::Describe(Engine::Fields<KitchenMechanic>& f) {
    f.Value("machine_name", &KitchenMechanic::MachineName).Required();
}

void KitchenMechanic::Init(KitchenStarter&) {
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    _upgradeLevelInfo = upgrades->GetCurrentUpgradeLevelInfo(upgrades->GetUpgradeInfo(MachineName));
    _isMachineUnlocked = upgrades->IsMachineOpened(MachineName.Name);
    if (!_isMachineUnlocked) return SetActive(false);
    EventManager::Subscribe<Booster_Waiter>(this, &KitchenMechanic::StartCheckActivateAutoServe);
    EventManager::Subscribe<Order_Shown>(this, &KitchenMechanic::StartCheckActivateAutoServe);
    Connect();
}

void KitchenMechanic::PostInit(KitchenStarter&) {
    if (_isMachineUnlocked) Begin();
}

int KitchenMechanic::CookingCapacity() const {
    return _upgradeLevelInfo ? _upgradeLevelInfo->Portions : 0;
}
float KitchenMechanic::MinimumCookingTime() const {
    return _upgradeLevelInfo ? _upgradeLevelInfo->CookingTime.Sec() : 0;
}

// ---- The Waiter booster

bool KitchenMechanic::IsWaiterBoostActive() {
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType::Waiter);
}

void KitchenMechanic::StartCheckActivateAutoServe() {
    if (!IsWaiterBoostActive()) return;
    _autoServeCheck = Engine::MakeOwned<Tarvik::IntervalAsyncUpdater>(
        Engine::Callback<>{this, &KitchenMechanic::ActivateAutoServe}, 1.0f);
    _autoServeCheck->Start();
}

void KitchenMechanic::ActivateAutoServe() {
    auto pause = PauseController::Instance();
    if (IsWaiterBoostActive() && !(pause && pause->IsPaused())) AutoServe();
}

// ---- Answers to taps

void KitchenMechanic::AnswerTap(bool isTaken) {
    if (!isTaken) EventManager::Fire(Kitchen_TapInVain{});
}

void KitchenMechanic::DefaultFoodTrashHandler(Ref<FoodPlace> place) {
    if (place->AbleToThrowToTrash()) place->ThrowToTrash();
}
void KitchenMechanic::DefaultFoodServeHandler(Ref<FoodPlace> place) {
    AnswerTap(place->TryServe());
}
void KitchenMechanic::DefaultAutoFoodServeHandler(Ref<FoodPlace> place) {
    if (IsWaiterBoostActive()) place->TryServe();
}

// ---- Steps

void KitchenMechanic::ServeFrom(PlaceGroup& places) {
    places.OnPlaceTap.Subscribe(this, &KitchenMechanic::DefaultFoodServeHandler);
    places.OnTryToThrowAway.Subscribe(this, &KitchenMechanic::DefaultFoodTrashHandler);
}

void KitchenMechanic::LetWaiterServeFrom(PlaceGroup& places) {
    places.OnFoodPlaced.Subscribe(this, &KitchenMechanic::DefaultAutoFoodServeHandler);
}

void KitchenMechanic::ConnectAddings(const std::vector<FoodProviderDescription>& addings,
                                     PlaceGroup& dishes) {
    Ref<PlaceGroup> to = &dishes;
    for (const FoodProviderDescription& adding : addings) {
        if (!adding.Provider) continue;
        adding.Provider->Setup(adding.Food.Name, adding.Upgrade.Name);
        adding.Provider->OnTap.Subscribe(this, [to](Ref<FoodProvider> box) {
            const bool isTaken = to->TryCombine(box->GetFood(), 1);
            if (isTaken) box->RemoveProvidedFood();
            AnswerTap(isTaken);
        });
    }
}

bool KitchenMechanic::TakeInto(FoodProvider& from, FoodPlace& emptyPlace) {
    if (!emptyPlace.IsEmpty()) return false;
    const FoodModel food = from.GetFood();
    if (food.IsEmpty()) return false;
    emptyPlace.ReceiveFood(food, false);
    from.RemoveProvidedFood();
    return true;
}

bool KitchenMechanic::MoveToEmptyPlace(FoodPlace& from, PlaceGroup& to) {
    if (!to.TryFillEmpty(from.FoodModels(), 1)) return false;
    from.FreePlace(true);
    return true;
}

bool KitchenMechanic::ServeOrMove(FoodPlace& from, PlaceGroup& to) {
    return from.TryServe() || (HoldsOnlyReady(from) && MoveToEmptyPlace(from, to));
}

}  // namespace Zadodir
