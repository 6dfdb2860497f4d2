// The places of one machine in a row. Its upgrade says how many of them there are.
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
    bool UseAllPlaces = false;                      // whatever the upgrade says
    Engine::Ref<Zadodir::TapListener> TapListener;  // of the whole row; optional

    FoodPlace::Event OnPlaceTap, OnTryToThrowAway, OnPlaceEmptied, OnFoodPlaced;
    Tarvik::EventBus<> OnPlaceGroupTap;

    // With an initial food every place begins with it and, if it is filled again, never stays empty.
    virtual void Setup(const MachineModel& machine, const FoodModel& initialFood = {},
                       bool autoFillWithInitialFood = false);

    const Places& AvailablePlaces() const { return _availablePlaces; }
    int Count() const { return static_cast<int>(_availablePlaces.size()); }
    bool HasEmptyPlaces() const;
    bool AllPlacesEmpty() const;

    void Clear();
    bool TryServe();  // the first that somebody wants
    // Each of so many places gets all the foods; one at least.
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

// Places that cook.
class CookingPlaceGroup final : public PlaceGroup {
public:
    Tarvik::EventBus<Engine::Ref<BaseCookingPlace>> OnCookingStarted, OnCookingStopped, OnCookingFinished;
    std::vector<Engine::Ref<BaseCookingPlace>> FryPlaces;  // of the available places

    void Setup(const MachineModel& machine, const FoodModel& initialFood = {},
               bool autoFillWithInitialFood = false) override;

    // Heard from its places
    void CookingStarted(Engine::Ref<BaseCookingPlace> place) { OnCookingStarted.Fire(place); }
    void CookingStopped(const CookingStoppedEvent& e);
    void CookingStateChanged(const FoodPlaceState& e);
};

// Places with dishes that take further ingredients.
class DishCombineGroup final : public PlaceGroup {
public:
    Engine::Ref<FoodPlace> TryAddFoodToPlace(const FoodModel& food);  // the first that takes it
    Places TryAddFoodToAllPlaces(const FoodModel& food);
    bool CanReceiveFood(const FoodModel& food) const;
};

}  // namespace Zadodir
