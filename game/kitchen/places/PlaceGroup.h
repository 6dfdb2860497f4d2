// Places of a machine, such as its pans. By default, the level of the machine's upgrade sets how many of them
// are available.
#pragma once

#include "game/kitchen/places/FoodPlace.h"

namespace Zadodir {

class BaseCookingPlace;
struct CookingStoppedEvent;
struct FoodPlaceState;

class PlaceGroup : public GameComponent {
public:
    using Places = std::vector<Engine::Ref<FoodPlace>>;

    Places AllPlaces;
    bool UseAllPlaces = false;                      // makes all places of an unlocked machine available
    Engine::Ref<Zadodir::TapListener> TapListener;  // takes taps for the whole group; optional

    FoodPlace::Event OnPlaceTap, OnTryToThrowAway, OnPlaceEmptied, OnFoodPlaced;
    Tarvik::EventBus<> OnPlaceGroupTap;

    // `initialFood` is put on each available place, and with `autoFillWithInitialFood` again when the place is emptied.
    virtual void Setup(const MachineModel& machine, const FoodModel& initialFood = {},
                       bool autoFillWithInitialFood = false);

    const Places& AvailablePlaces() const { return _availablePlaces; }
    int Count() const { return static_cast<int>(_availablePlaces.size()); }
    bool HasEmptyPlaces() const;
    bool AllPlacesEmpty() const;

    void Clear();
    bool TryServe();  // serves the first food that a guest wants
    // TryFillEmpty puts the foods on each of up to `fillCount` empty places. TryCombine adds the foods to up to `count`
    // dishes. They return false if no place has taken the foods.
    bool TryFillEmpty(const FoodModel& food, int fillCount);
    bool TryFillEmpty(const std::vector<FoodModel>& foods, int fillCount);
    bool TryCombine(const FoodModel& food, int count);
    bool TryCombine(const std::vector<FoodModel>& foods, int count);

    static void Describe(Engine::Fields<PlaceGroup>& f);

protected:
    virtual void OnGroupTapped() { OnPlaceGroupTap.Fire(); }
    virtual void OnPlaceTapped(Engine::Ref<FoodPlace> place) { OnPlaceTap.Fire(place); }
    virtual void OnPlaceTryToThrowAway(Engine::Ref<FoodPlace> place) { OnTryToThrowAway.Fire(place); }
    virtual void OnPlaceEmpty(Engine::Ref<FoodPlace> place);
    virtual void OnFoodPlace(Engine::Ref<FoodPlace> place) { OnFoodPlaced.Fire(place); }

private:
    template <class Takes>
    bool Share(int count, const Takes& takes);

    Places _availablePlaces;
    std::vector<FoodModel> _defaultFoods;
    bool _autoFill = false;
};

class CookingPlaceGroup final : public PlaceGroup {
public:
    Tarvik::EventBus<Engine::Ref<BaseCookingPlace>> OnCookingStarted, OnCookingStopped, OnCookingFinished;
    std::vector<Engine::Ref<BaseCookingPlace>> FryPlaces;  // the cooking parts of the available places

    void Setup(const MachineModel& machine, const FoodModel& initialFood = {},
               bool autoFillWithInitialFood = false) override;

    // ---- Called by the places
    void CookingStarted(Engine::Ref<BaseCookingPlace> place) { OnCookingStarted.Fire(place); }
    void CookingStopped(const CookingStoppedEvent& e);
    void CookingStateChanged(const FoodPlaceState& e);
};

class DishCombineGroup final : public PlaceGroup {
public:
    // Adds the food to the first place that takes it.
    Engine::Ref<FoodPlace> TryAddFoodToPlace(const FoodModel& food);
    Places TryAddFoodToAllPlaces(const FoodModel& food);
    bool CanReceiveFood(const FoodModel& food) const;
};

}  // namespace Zadodir
