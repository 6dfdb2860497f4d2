// Base of the kitchen's machines. A machine owns places and boxes and decides what a tap on each of them does; what
// they share is here, so that each one is little more than a list of what is connected to what.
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

    bool IsMachineUnlocked() const { return _isMachineUnlocked; }  // it takes part in this level
    virtual int CookingCapacity() const;                           // portions of one batch
    virtual float MinimumCookingTime() const;                      // seconds
    static bool IsWaiterBoostActive();
    void ActivateAutoServe();  // the waiter looks once for what he can carry

    static void Describe(Engine::Fields<KitchenMechanic>& f);
    int RunOrder() const final { return 200; }  // after its places
    void Init(KitchenStarter& starter) final;
    void PostInit(KitchenStarter& starter) final;

protected:
    using Foods = std::vector<FoodModel>;

    // Only for a machine that takes part.
    virtual void Connect() = 0;
    virtual void Begin() {}      // when all machines are connected
    virtual void AutoServe() {}  // what the waiter carries away; once a second

    // ---- What a tap can do
    void DefaultFoodTrashHandler(Engine::Ref<FoodPlace> place);
    void DefaultFoodServeHandler(Engine::Ref<FoodPlace> place);
    void DefaultAutoFoodServeHandler(Engine::Ref<FoodPlace> place);  // only with the waiter's help
    static void AnswerTap(bool isTaken);  // one in vain is heard, so that no tap seems lost

    // ---- The steps that machines are made of
    void ServeFrom(PlaceGroup& places);  // a tap serves, several quick ones throw away
    // What is put there goes on to its guest at once, with the waiter's help.
    void LetWaiterServeFrom(PlaceGroup& places);
    // Extra ingredients: a tap on their box adds one to a dish.
    void ConnectAddings(const std::vector<FoodProviderDescription>& addings, PlaceGroup& dishes);

    static bool HoldsOnlyReady(const FoodPlace& place) {
        return !place.IsEmpty() && place.ContainsOnlyReady();
    }
    // False when there is nothing or no room.
    static bool TakeInto(FoodProvider& from, FoodPlace& emptyPlace);
    static bool MoveToEmptyPlace(FoodPlace& from, PlaceGroup& to);
    static bool ServeOrMove(FoodPlace& from, PlaceGroup& to);  // ready food that nobody wants waits there

private:
    void StartCheckActivateAutoServe();

    std::shared_ptr<const UpgradeLevelInfo> _upgradeLevelInfo;
    bool _isMachineUnlocked = false;
    Engine::Owned<Tarvik::IntervalAsyncUpdater> _autoServeCheck;
};

}  // namespace Zadodir
