// Base of places in the kitchen that can hold food, such as a pan, a plate or a cup. The machine to which a place
// belongs decides what a tap on the place does.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/FoodsItem.h"
#include "game/kitchen/places/IPlace.h"

namespace Tarvik {
class GraphicsOrderer;
}

namespace Zadodir {

class CustomPlaceView;
class IDishBuildingInfo;

// The part of a place that holds the foods.
class PlaceCommonBase : public FoodPoolGetterBase {
public:
    bool ShowView = true;

    virtual const FoodsItem& Info() const { return PlaceInfo.Item; }
    const std::vector<Engine::Ref<FoodController>>& Foods() const { return Info().Foods; }
    virtual bool IsEmpty() const { return PlaceInfo.IsEmpty(); }
    bool IsDish() const { return Info().IsDish(); }

    // Whether these foods can be added; always false on an empty place.
    virtual bool CanCombine(const std::vector<FoodModel>& addFoods) const;
    bool CanCombine(const FoodModel& food) const;

    // Add food without checking whether it fits.
    void ReceiveFood(const FoodModel& food, bool isFlyingFood);
    virtual void ReceiveFoods(const std::vector<FoodModel>& foods, bool isFlyingFood);
    // Removes all foods. With `callEvent`, subscribers are told, even if the place was already empty.
    virtual void FreePlace(bool callEvent);

    static void Describe(Engine::Fields<PlaceCommonBase>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

protected:
    using Controllers = std::vector<Engine::Ref<FoodController>>;

    virtual void OnFoodAdd(const std::vector<FoodModel>& foods) = 0;
    virtual void OnFreePlace(const std::vector<FoodModel>& foodModels) = 0;
    virtual void OnReturnToPool(const Controllers& foods) = 0;
    virtual void Show(const Controllers& foods) = 0;
    using FoodPoolGetterBase::Show;

    Zadodir::PlaceInfo PlaceInfo;
    Engine::Ref<Engine::Object> PlaceForFoods;

private:
    Engine::Ref<FoodController> Take(const FoodModel& food, bool isFlyingFood);

    std::shared_ptr<const IDishBuildingInfo> _dishBuilding;
};

// The part of a place that shows the foods.
class PlaceCommonViewBase : public PlaceCommonBase {
public:
    Engine::Ref<CustomPlaceView> CustomView;
    bool ShowShakeAnimation = true;

    void ShakeAnimStart();
    Engine::Ref<FoodController> FindCustomFoodController(const FoodController& food) const;

    static void Describe(Engine::Fields<PlaceCommonViewBase>& f);
    void Init(KitchenStarter& starter) override;

protected:
    void OnReturnToPool(const Controllers& foods) override;
    void Show(const Controllers& foods) override;
    void ShowFood(const Controllers& foods);
    void ShowDish(const Controllers& foods);

    KitchenMotion Motion;

private:
    Engine::OwnedSequence _shakeSequence;
    Engine::Ref<Tarvik::GraphicsOrderer> _orderer;
};

// The part of a place that tells the game about added, burnt and removed food.
class PlaceBase : public PlaceCommonViewBase, public IPlace, public ILoseByLimitFixable {
public:
    using PlaceCommonBase::CanCombine;

    const FoodsItem& Info() const override { return PlaceCommonBase::Info(); }
    std::vector<FoodModel> FoodModels() const override { return Info().FoodModels(); }
    bool IsEmpty() const override { return PlaceCommonBase::IsEmpty(); }
    bool ContainsBurnt() const override { return PlaceInfo.ContainsBurnt(); }
    bool ContainsOnlyReady() const { return !PlaceInfo.ContainsBurnt() && !PlaceInfo.ContainsRaw(); }
    bool ContainsFood(const FoodModel& food) const { return PlaceInfo.ContainsFood(food); }
    bool CanCombine(const std::vector<FoodModel>& addFoods) const override {
        return PlaceCommonBase::CanCombine(addFoods);
    }

    void FreePlace(bool callEvent) override { PlaceCommonBase::FreePlace(callEvent); }
    void ReceiveFoods(const std::vector<FoodModel>& foods, bool isFlyingFood) override {
        PlaceCommonBase::ReceiveFoods(foods, isFlyingFood);
    }

    bool AbleToThrowToTrash() const override { return ContainsBurnt() || IsDish(); }
    void ThrowToTrash() override;
    void FixLoseByLimit(LevelLimitType limitType) override;

protected:
    void OnFoodAdd(const std::vector<FoodModel>& foods) override;
    void OnFreePlace(const std::vector<FoodModel>& foodModels) override;
};

}  // namespace Zadodir
