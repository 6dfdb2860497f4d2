/*
 * Spreads the work of a machine over its places. Setup works out how many places are available,
 * switches off the rest and passes the events of the available ones on to the group's own
 * subscribers. Filling and combining go through Share, which offers food to one place after
 * another until enough have taken it. The cooking group also connects the cooking parts of its
 * places, and the dish group adds food to dishes that can take it. Call Setup once per group: it
 * adds to the list of available places and counts that list against the limit.
 */
#include "game/kitchen/places/PlaceGroup.h"

#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/TapListener.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Ref;

void PlaceGroup::Describe(Engine::Fields<PlaceGroup>& f) {
    f.List("places", &PlaceGroup::AllPlaces);
    f.Value("use_all_places", &PlaceGroup::UseAllPlaces);
    f.Value("tap_listener", &PlaceGroup::TapListener);
}

void PlaceGroup::Setup(const MachineModel& machine, const FoodModel& initialFood,
                       bool autoFillWithInitialFood) {
    auto upgrades = UpgradeManager::Instance();
    // Without the manager, the group is left with no available places and no subscriptions.
    if (!upgrades) return;
    auto level = upgrades->GetCurrentUpgradeLevelInfo(upgrades->GetUpgradeInfo(machine));
    // With four places and a level of two Portions, the first two become available and the others
    // are switched off. If there is no level info, none are, unless UseAllPlaces is set. A machine
    // that isn't opened gets none in either case.
    int active = UseAllPlaces ? static_cast<int>(AllPlaces.size()) : level ? level->Portions : 0;
    if (!upgrades->IsMachineOpened(machine.Name)) active = 0;
    if (!initialFood.IsEmpty()) {
        _defaultFoods = {initialFood};
        _autoFill = autoFillWithInitialFood;
    }
    for (const Ref<FoodPlace>& place : AllPlaces) {
        if (!place) continue;
        // Null entries were skipped above and don't use up the limit.
        if (Count() >= active) {
            place->SetActive(false);
            continue;
        }
        _availablePlaces.push_back(place);
        place->OnTap.Subscribe(this, &PlaceGroup::OnPlaceTapped);
        place->OnTryToThrowAway.Subscribe(this, &PlaceGroup::OnPlaceTryToThrowAway);
        place->OnPlaceFreed.Subscribe(this, &PlaceGroup::OnPlaceEmpty);
        place->OnFoodPlaced.Subscribe(this, &PlaceGroup::OnFoodPlace);
        // Comes after the subscriptions, so that events caused by this food already reach the
        // group.
        if (!initialFood.IsEmpty()) place->ReceiveFood(initialFood, false);
    }
    if (!TapListener) TapListener = Get<Zadodir::TapListener>();
    if (TapListener) TapListener->OnTap.Subscribe(this, &PlaceGroup::OnGroupTapped);
}

bool PlaceGroup::HasEmptyPlaces() const {
    // No null check is needed, as Setup stores only references that are set.
    return std::any_of(_availablePlaces.begin(), _availablePlaces.end(),
                       [](const Ref<FoodPlace>& place) { return place->IsEmpty(); });
}

bool PlaceGroup::AllPlacesEmpty() const {
    // True also when no place is available, while HasEmptyPlaces is then false.
    return std::all_of(_availablePlaces.begin(), _availablePlaces.end(),
                       [](const Ref<FoodPlace>& place) { return place->IsEmpty(); });
}

void PlaceGroup::Clear() {
    // Covers the switched-off places too.
    for (const Ref<FoodPlace>& place : AllPlaces)
        if (place) place->FreePlace(true);
}

bool PlaceGroup::TryServe() {
    // Stops at the first place that serves, so one call serves from at most one place.
    return std::any_of(_availablePlaces.begin(), _availablePlaces.end(),
                       [](const Ref<FoodPlace>& place) { return place->TryServe(); });
}

template <class Takes>
bool PlaceGroup::Share(int count, const Takes& takes) {
    int served = 0;
    // Walks a copy, so the loop stays valid if handling the food changes the list of available
    // places.
    for (const Ref<FoodPlace>& place : Places(_availablePlaces)) {
        if (!takes(*place)) continue;
        // Only places that took the food count: with a count of 2 and places full, empty, empty,
        // empty, the second and third are filled and the fourth is left alone.
        if (++served >= count) break;
    }
    return served > 0;
}

bool PlaceGroup::TryFillEmpty(const FoodModel& food, int fillCount) {
    return !food.IsEmpty() && TryFillEmpty(std::vector{food}, fillCount);
}

bool PlaceGroup::TryFillEmpty(const std::vector<FoodModel>& foods, int fillCount) {
    return !foods.empty() && Share(fillCount, [&](FoodPlace& place) {
        if (!place.IsEmpty()) return false;
        place.ReceiveFoods(foods, false);
        if (!place.Get<BaseCookingPlace>()) place.PlayCombineSound();  // cooking places have their own sounds
        return true;
    });
}

bool PlaceGroup::TryCombine(const FoodModel& food, int count) {
    return Share(count, [&](FoodPlace& place) { return place.TryCombine(food); });
}

bool PlaceGroup::TryCombine(const std::vector<FoodModel>& foods, int count) {
    return Share(count, [&](FoodPlace& place) { return place.TryCombine(foods); });
}

void PlaceGroup::OnPlaceEmpty(Ref<FoodPlace> place) {
    // Checks again that the place is empty, as another subscriber may have filled it. The default
    // foods go on before OnPlaceEmptied is fired, so its subscribers can find the place full.
    if (_autoFill && place->IsEmpty()) place->ReceiveFoods(_defaultFoods, false);
    OnPlaceEmptied.Fire(place);
}

// ---- CookingPlaceGroup

void CookingPlaceGroup::Setup(const MachineModel& machine, const FoodModel& initialFood,
                              bool autoFillWithInitialFood) {
    // Has to come first, because it fills AvailablePlaces. Any initial food is therefore on the
    // places before their cooking parts are set up.
    PlaceGroup::Setup(machine, initialFood, autoFillWithInitialFood);
    for (const Ref<FoodPlace>& place : AvailablePlaces()) {
        Ref<BaseCookingPlace> cooking = place->Get<BaseCookingPlace>();
        if (!cooking) {
            Tarvik::Log::TraceError(
                GameLogTag::Kitchen,
                "CookingPlaceGroup.Setup: Place does not contain PlaceFryBase component.");
            // Such a place stays in AvailablePlaces but is left out of FryPlaces, so an index into
            // one list may not fit the other.
            continue;
        }
        cooking->Setup(machine);
        FryPlaces.push_back(cooking);
        cooking->OnCookingStarted.Subscribe(this, &CookingPlaceGroup::CookingStarted);
        cooking->OnCookingStopped.Subscribe(this, &CookingPlaceGroup::CookingStopped);
        cooking->OnStateChanged.Subscribe(this, &CookingPlaceGroup::CookingStateChanged);
    }
}

void CookingPlaceGroup::CookingStopped(const CookingStoppedEvent& e) {
    OnCookingStopped.Fire(e.CookingPlace);
}
void CookingPlaceGroup::CookingStateChanged(const FoodPlaceState& e) {
    // Other states, such as Burnt, don't count as finishing and aren't passed on.
    if (e.State == CookingState::Ready) OnCookingFinished.Fire(e.Place);
}

// ---- DishCombineGroup

Ref<FoodPlace> DishCombineGroup::TryAddFoodToPlace(const FoodModel& food) {
    for (const Ref<FoodPlace>& place : AvailablePlaces()) {
        // PlaceCommonBase::CanCombine refuses an empty place, and ReceiveFood doesn't check
        // whether food fits, so this test has to come first.
        if (!place->CanCombine(std::vector{food})) continue;
        place->ReceiveFood(food, false);
        return place;
    }
    return {};
}

// Has no limit: if two of three dishes can take the food, both get it and both are returned. The
// list is empty when none can.
PlaceGroup::Places DishCombineGroup::TryAddFoodToAllPlaces(const FoodModel& food) {
    Places taken;
    for (const Ref<FoodPlace>& place : AvailablePlaces()) {
        if (!place->CanCombine(std::vector{food})) continue;
        place->ReceiveFood(food, false);
        taken.push_back(place);
    }
    return taken;
}

bool DishCombineGroup::CanReceiveFood(const FoodModel& food) const {
    // The same test as in TryAddFoodToPlace, but nothing is added.
    return std::any_of(AvailablePlaces().begin(), AvailablePlaces().end(),
                       [&](const Ref<FoodPlace>& place) { return place->CanCombine(std::vector{food}); });
}

}  // namespace Zadodir
