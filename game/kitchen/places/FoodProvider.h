// A box, basket or tap from which the player takes one food. It is there only once its upgrade is open.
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

    static const FoodModel EmptyFood;  // its name is empty

    Engine::Ref<Zadodir::TapListener> TapListener;
    Engine::Ref<FoodProviderView> ViewRoot;
    bool AutoFill = true;  // never runs out
    bool ShowShakeAnimation = true;

    Event OnTap, OnFoodReceived, OnFoodProvideAttempted, OnFoodProvided;

    int UpgradeLevel() const { return _upgradeLevel; }
    const std::string& FoodName() const { return _foodName; }
    const std::string& UpgradeName() const { return _upgradeName; }
    const std::vector<FoodModel>& FoodModels() const { return _foodModels; }  // the next one first

    void Setup(const std::string& foodName, const std::string& upgradeName);  // empty: the food's own upgrade
    // Asking doesn't take it: whoever found room for it says so afterwards.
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
    Engine::Sequence _shakeSequence;
};

// One of the extra ingredients of a machine, such as a sauce.
struct FoodProviderDescription {
    FoodModel Food;
    UpgradeModel Upgrade;
    Engine::Ref<FoodProvider> Provider;  // without one there is no such ingredient

    static void Describe(Engine::Fields<FoodProviderDescription>& f);
};

}  // namespace Zadodir
