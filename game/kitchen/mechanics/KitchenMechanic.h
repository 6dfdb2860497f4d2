// Base of the kitchen's machines. A machine decides what a tap on each of its places and boxes does:
//
//     class                        a tap                                                     as in
//     AutoCookingMechanic          cooks a batch, which fills the places that are free       MuffinOven
//     UnitedCookingMechanic        serves; when all places are empty, cooks for all           PuddingFridge
//     DefaultFryingMechanic        on the box fills a pan, on the pan fills a plate          PastaPot
//     AssembledCookingMechanic     on a base that has its toppings bakes it                  PizzaOven
//     MultipleFoodsMechanic        on a jar cooks its food for the shared places             MilkshakeMachine
//     MultipleDrinksMechanic       on a jar fills one glass                                  LemonadeBar
//     MultipleFlavorsFoodMechanic  cooks a base, then takes it from the pot of a flavour     SoupKettle
//     SeparatePlacesAutoCooker     serves: each place cooks by itself                        CoconutRack
//     DefaultDrinkMechanic         serves: one machine fills all cups by itself              CoffeeMachine
//     AddingDefaultCooker          cooks a topping for its box                               CroutonPan
//     AddingAutoCooker             takes the topping, which cooks by itself                  EggPot
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/kitchen/places/PlaceGroup.h"

namespace Zadodir {

class KitchenMechanic : public BaseKitchenComponent {
public:
    MachineModel MachineName;

    bool IsMachineUnlocked() const { return _isMachineUnlocked; }
    virtual int CookingCapacity() const;       // portions that the machine makes at a time
    virtual float MinimumCookingTime() const;  // in seconds
    static bool IsWaiterBoostActive();
    void ActivateAutoServe();  // serves guests if the Waiter booster is active and the game isn't paused

    static void Describe(Engine::Fields<KitchenMechanic>& f);
    int RunOrder() const final { return 200; }  // set up after the machine's places
    void Init(KitchenStarter& starter) final;
    void PostInit(KitchenStarter& starter) final;

protected:
    using Foods = std::vector<FoodModel>;

    // Only called for unlocked machines.
    virtual void Connect() = 0;
    virtual void Begin() {}      // called when all machines are connected
    virtual void AutoServe() {}  // serves food for the Waiter booster

    // ---- Answers to taps
    void DefaultFoodTrashHandler(Engine::Ref<FoodPlace> place);
    void DefaultFoodServeHandler(Engine::Ref<FoodPlace> place);
    // Serves the place's food if the Waiter booster is active.
    void DefaultAutoFoodServeHandler(Engine::Ref<FoodPlace> place);
    // A refused tap gets a sound and a shake.
    static void AnswerTap(bool isTaken);

    // ---- Steps that machines consist of
    void ServeFrom(PlaceGroup& places);  // a tap serves the dish; several quick taps throw it away
    // With the Waiter booster, food that comes to one of the places is served at once if a guest wants it.
    void LetWaiterServeFrom(PlaceGroup& places);
    // Extra ingredients: a tap on their box adds one to a dish.
    void ConnectAddings(const std::vector<FoodProviderDescription>& addings, PlaceGroup& dishes);

    static bool HoldsOnlyReady(const FoodPlace& place) {
        return !place.IsEmpty() && place.ContainsOnlyReady();
    }
    // These return false when there is no food or no room.
    static bool TakeInto(FoodProvider& from, FoodPlace& emptyPlace);
    static bool MoveToEmptyPlace(FoodPlace& from, PlaceGroup& to);
    // Serves the food. If that fails, tries to move ready food to `to`.
    static bool ServeOrMove(FoodPlace& from, PlaceGroup& to);

private:
    void StartCheckActivateAutoServe();

    std::shared_ptr<const UpgradeLevelInfo> _upgradeLevelInfo;
    bool _isMachineUnlocked = false;
    Engine::Owned<Tarvik::IntervalAsyncUpdater> _autoServeCheck;
};

}  // namespace Zadodir
