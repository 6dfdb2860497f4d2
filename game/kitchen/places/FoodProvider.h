// A box, basket or jar from which the player takes food. Hidden until its upgrade is unlocked.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/EventBus.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class FoodProviderView;
class TapListener;

class FoodProvider final : public GameComponent {
public:
    using Event = Tarvik::EventBus<Engine::Ref<FoodProvider>>;

    static const FoodModel EmptyFood;

    Engine::Ref<Zadodir::TapListener> TapListener;
    Engine::Ref<FoodProviderView> ViewRoot;
    bool AutoFill = true;  // if false, a machine has to refill the box
    bool ShowShakeAnimation = true;

    Event OnTap, OnFoodReceived, OnFoodProvideAttempted, OnFoodProvided;

    int UpgradeLevel() const { return _upgradeLevel; }
    const std::string& FoodName() const { return _foodName; }
    const std::string& UpgradeName() const { return _upgradeName; }
    // The food at the front is taken next.
    const std::vector<FoodModel>& FoodModels() const { return _foodModels; }

    // An empty upgradeName means the food's own upgrade.
    void Setup(const std::string& foodName, const std::string& upgradeName);
    // GetFood doesn't remove the food. Call RemoveProvidedFood when there was room for it.
    FoodModel GetFood();
    void RemoveProvidedFood();
    void ReceiveFood(const std::vector<FoodModel>& foods);
    void ShakeAnimStart();

    static void Describe(Engine::Fields<FoodProvider>& f);

private:
    void Refill();
    void SetupView();
    void Tapped();

    int _upgradeLevel = 0;
    std::string _foodName, _upgradeName;
    std::vector<FoodModel> _foodModels;
    bool _isSetUp = false;
    KitchenMotion _motion;
    Engine::OwnedSequence _shakeSequence;
};

// An ingredient that the player adds to a machine's dishes, such as cheese.
struct FoodProviderDescription {
    FoodModel Food;
    UpgradeModel Upgrade;
    Engine::Ref<FoodProvider> Provider;  // absent: the ingredient isn't available

    static void Describe(Engine::Fields<FoodProviderDescription>& f);
};

}  // namespace Zadodir
