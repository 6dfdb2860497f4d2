/*
 * Keeps a queue of foods that the player takes from the front. Setup names the food, fills the
 * queue and settles which upgrade applies, and SetupView then hides the object if that upgrade
 * isn't opened. Taking food needs two calls: GetFood returns a copy of the front food, and
 * RemoveProvidedFood drops it and refills the queue. Taps and shaking are ignored until Setup has
 * run to its end.
 */
#include "game/kitchen/places/FoodProvider.h"

#include "game/kitchen/places/AnimationKitchenUtils.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/upgrades/UpgradeLooks.h"
#include "game/kitchen/views/FoodProviderView.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

const FoodModel FoodProvider::EmptyFood{""};

void FoodProvider::Describe(Engine::Fields<FoodProvider>& f) {
    f.Value("tap_listener", &FoodProvider::TapListener);
    f.Value("view", &FoodProvider::ViewRoot);
    f.Value("auto_fill", &FoodProvider::AutoFill);
    f.Value("show_shake_animation", &FoodProvider::ShowShakeAnimation);
}

void FoodProviderDescription::Describe(Engine::Fields<FoodProviderDescription>& f) {
    f.Value("food", &FoodProviderDescription::Food);
    f.Value("upgrade", &FoodProviderDescription::Upgrade);
    f.Value("provider", &FoodProviderDescription::Provider);
}

void FoodProvider::Setup(const std::string& foodName, const std::string& upgradeName) {
    _foodName = foodName;
    // Refill builds the food from _foodName, so the name has to be stored first.
    Refill();
    _upgradeName = upgradeName == StringModel::None ? "" : upgradeName;
    if (_upgradeName.empty()) {
        auto upgrades = UpgradeManager::Instance();
        // Without the manager, setup stops here: no tap listener is subscribed and _isSetUp stays
        // false.
        if (!upgrades) return;
        _upgradeName = upgrades->GetFoodUpgrade(_foodName);
    }
    if (!TapListener) TapListener = Get<Zadodir::TapListener>();
    if (TapListener) TapListener->OnTap.Subscribe(this, &FoodProvider::Tapped);
    SetupView();
    _isSetUp = true;
}

void FoodProvider::SetupView() {
    bool isShown = true;
    _upgradeLevel = 0;
    // With no upgrade name, the provider is shown at level 0. With a name but no manager, it is
    // hidden.
    if (!_upgradeName.empty()) {
        auto upgrades = UpgradeManager::Instance();
        _upgradeLevel = upgrades ? upgrades->GetCurrentUpgradeLevel(_upgradeName) : 0;
        isShown = upgrades && upgrades->IsUpgradeOpened(_upgradeName);
        if (const auto glow = Owner().GetBelow<UpgradeEffect>()) glow->Upgrade.Name = _upgradeName;
    }
    if (!isShown) SetActive(false);
    if (ViewRoot) ViewRoot->Setup(isShown, *this);
}

void FoodProvider::Refill() {
    if (AutoFill && _foodModels.empty()) _foodModels.emplace_back(_foodName);
}

FoodModel FoodProvider::GetFood() {
    if (_foodModels.empty()) return EmptyFood;
    // Copied before the event, so the result stays valid even if a subscriber removes the food
    // from the queue.
    FoodModel food = _foodModels.front();
    OnFoodProvideAttempted.Fire(this);
    return food;
}

void FoodProvider::RemoveProvidedFood() {
    if (!_foodModels.empty()) _foodModels.erase(_foodModels.begin());
    // Fired before Refill: when the last food is taken, subscribers see an empty queue even with
    // AutoFill.
    OnFoodProvided.Fire(this);
    Refill();
}

void FoodProvider::ReceiveFood(const std::vector<FoodModel>& foods) {
    _foodModels.insert(_foodModels.end(), foods.begin(), foods.end());
    OnFoodReceived.Fire(this);
    ShakeAnimStart();
}

void FoodProvider::ShakeAnimStart() {
    if (ShowShakeAnimation && _isSetUp)
        AnimationKitchenUtils::PlayShakeAnim(this, _shakeSequence, _motion, &Owner());
}

void FoodProvider::Tapped() {
    if (IsActive() && _isSetUp) OnTap.Fire(this);
}

}  // namespace Zadodir
