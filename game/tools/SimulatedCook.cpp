/*
 * Plays a kitchen level by tapping with a limited reaction speed and measures how it goes. Each
 * Step updates the result from the clock and the level, then finishes a tap that is under way;
 * once the reaction time is over, Look collects the places and providers and Act chooses what to
 * tap. Act tries its actions in a fixed order, and most of them compare what the open orders want
 * with what lies on the places. Events from the level add to the same result. PlayingCook runs
 * such a cook inside the scene until the level no longer runs.
 */
#include "game/tools/SimulatedCook.h"

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/mechanics/AddingAutoCooker.h"
#include "game/kitchen/mechanics/AssembledCookingMechanic.h"
#include "game/kitchen/mechanics/BatchMechanic.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/mechanics/MultipleDrinksMechanic.h"
#include "game/kitchen/mechanics/MultipleFlavorsFoodMechanic.h"
#include "game/kitchen/mechanics/MultipleFoodsMechanic.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/strike/StrikeEventWindows.h"
#include "game/tools/TutorialFollower.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Contains;

static std::vector<Ref<FoodPlace>> PlacesOfStations(const MultipleFlavorsFoodMechanic& machine) {
    std::vector<Ref<FoodPlace>> places;
    for (const auto& station : machine.FlavorVariants)
        std::ranges::copy(station.Places->AvailablePlaces(), std::back_inserter(places));
    return places;
}
// Gives the places where the machine's food can land: those of its flavor stations if it has them,
// otherwise the places below the machine itself.
static std::vector<Ref<FoodPlace>> PlacesFor(const BatchMechanic& machine) {
    const auto stations = machine.Get<MultipleFlavorsFoodMechanic>();
    return stations ? PlacesOfStations(*stations) : machine.Owner().AllBelow<FoodPlace>();
}

SimulatedCook::SimulatedCook(const CookSkill& skill) : _skill(skill) {
    using Tarvik::EventManager;
    EventManager::Subscribe<LevelFinished>(this, &SimulatedCook::OnFinished);
    EventManager::Subscribe<Visitor_LikeReceived>(this, &SimulatedCook::OnLike);
    EventManager::Subscribe<Visitor_Spawned>(this, &SimulatedCook::OnSpawned);
    EventManager::Subscribe<Visitor_ItemCompleted>(this, &SimulatedCook::OnItemCompleted);
}

// Has to be called again and again, as one call does at most one press or one release. Once the
// result is over, nothing in it changes here any more.
void SimulatedCook::Step() {
    if (_result.IsOver) return;
    const float now = Engine::Clock::Current().Now();
    if (_start < 0) _start = now;
    // Must run before Seconds is updated, because the difference is the time since the last step:
    // with a start at 10, Seconds at 4 and now at 14.5 it is 0.5.
    WatchTheCounter(now - _start - _result.Seconds);
    _result.Seconds = now - _start;
    if (auto level = LevelProcessManager::Instance()) {
        _result.Money = level->EarnedMoney();
        // The lower bound of 1 prevents a division by zero when the level has no target. A
        // progress of 3 out of 4 gives 0.75.
        _result.Goal = static_cast<float>(level->CurLevelTargetProgress()) /
                       static_cast<float>(std::max(level->CurLevelTarget(), 1));
        // Follows Seconds until the target is reached and then keeps the last value, which is the
        // time the goal took.
        if (!level->IsCompleteLevelTarget()) _result.GoalSeconds = _result.Seconds;
        // A lost level of the strike event fires no LevelFinished, so the end of the level is also noticed
        // here.
        _hasBegun |= level->IsLevelActive();
        // A level that hasn't been active yet isn't over, so inactivity counts as the end only
        // after _hasBegun was set.
        if (_hasBegun && !level->IsLevelActive()) _result.IsOver = true;
    }
    // Press and release fall into different steps. The release ends this step, so the next press
    // comes in a later one.
    if (std::exchange(_isDown, false)) return Engine::Input::Current().Release();
    // The rest of a multiple tap ignores the reaction time and makes no new decision. Three taps
    // become press, release, press, release, press, release at the same point.
    if (_tapsLeft > 0) return Tap(_tapped, _tapsLeft - 1);
    if (now < _nextTap) return;
    if (_result.Service == 0) _nextTap = now;  // the time before the first order doesn't count as a pause
    Look();
    // Without an action _nextTap stays where it is, so the cook tries again at the next step and
    // the waiting time keeps growing. If the tap was due at 10 and succeeds at 10.6, the pause is
    // 0.6.
    if (!Act()) return;
    _result.LongestPause = std::max(_result.LongestPause, now - _nextTap);
    _result.Idle += now - _nextTap;
    // A Reaction of 0.5 gives a delay between 0.4 and 0.6 seconds.
    _nextTap = now + _skill.Reaction * Engine::Random::Current().Float(0.8f, 1.2f);
}

// Uses the _starter found by the last Look, so nothing is counted before the first one. Time with
// an open window isn't counted either.
void SimulatedCook::WatchTheCounter(float seconds) {
    if (!_starter || !_starter->VisitorsHolder || WindowManager::Current().HasWindows()) return;
    const auto guests =
        static_cast<size_t>(std::ranges::count_if(_starter->VisitorsHolder->VisitorOrderControllers(),
                                                  [](auto& seat) { return !seat->IsFreeOrder(); }));
    // Time without guests is held back and joins Service only when another guest comes. After 10
    // seconds of service, 3 empty ones and 2 more with guests, Service is 15; if nobody returns,
    // it stays at 10. The empty time before the first guest is dropped.
    if (guests == 0) {
        _emptyFor += seconds;
        return;
    }
    if (_result.Service > 0) _result.Service += _emptyFor;
    _emptyFor = 0;
    _result.Service += seconds;
    // Waiting[i] is the time during which more than i guests were present: three guests for 2
    // seconds add 2 to each of the first three entries. Guests beyond the length of Waiting are
    // ignored.
    for (size_t i = 0; i < std::min(guests, _result.Waiting.size()); ++i) _result.Waiting[i] += seconds;
}

// Collects everything anew before each decision, so the lists hold what is in the level now.
// Without a level they stay empty.
void SimulatedCook::Look() {
    _starter = Engine::Scenes::Current().Get<KitchenStarter>();
    _places.clear();
    _stationPlaces.clear();
    _providers.clear();
    if (!_starter || !_starter->GameLevel) return;
    _places = _starter->GameLevel->AllBelow<FoodPlace>();
    _providers = _starter->GameLevel->AllBelow<FoodProvider>();
    for (const auto& machine : Engine::Scenes::Current().All<MultipleFlavorsFoodMechanic>())
        std::ranges::copy(PlacesOfStations(*machine), std::back_inserter(_stationPlaces));
    // Food at a station isn't on a plate yet, so its places must not be served from or counted as
    // finished dishes. They stay in _stationPlaces, where BeginWhatIsMissing still counts their
    // food.
    std::erase_if(_places, [this](const auto& place) { return Contains(_stationPlaces, place); });
}

// Returns true when the reaction time should start again, which is after a tap or when the cook is
// set not to cook.
bool SimulatedCook::Act() {
    if (!_starter || !_starter->VisitorsHolder) return false;
    // The cook closes windows, such as the offer to go on with a lost level.
    if (WindowManager::Current().HasWindows()) {
        WindowManager::Current().TryToHideByBackButton();
        if (const auto lost = WindowManager::Current().ActiveWindow<StrikeLeaveLevelWindow>())
            lost->Controller()->Hide();
        return false;
    }
    if (!_skill.Cooks) return true;
    // Drawn anew at each call that gets this far, including calls that then find nothing to tap.
    if (Engine::Random::Current().Float(0, 1) < _skill.Mistakes) return TapAnything();
    if (IsTimeToServe() && Serve()) return true;
    // Reached when there is nothing to serve or it isn't time yet; this ends a round of serving,
    // and a gathering cook waits for the next reason to begin one.
    _isServing = false;
    // The first action that taps ends the chain, so the order is the priority: burnt food goes
    // first and cooking ahead comes last.
    return ThrowBurntAway() || FetchFromStations() || TakeOffTheFire() || EmptyMachines() || Bake() ||
           FillBoxes() || BeginWhatIsMissing() || ThrowUnwantedAway(_places, 3) ||
           (_skill.PlansAhead && CookInAdvance());
}

// A cook that gathers holds dishes back until no more visitors will spawn, no seat is free or a
// visitor's timer is above 0.7. From then on _isServing keeps the answer true until Act finds
// nothing left to serve.
bool SimulatedCook::IsTimeToServe() {
    if (!_skill.Gathers || _isServing) return true;
    const auto& seats = _starter->VisitorsHolder->VisitorOrderControllers();
    const auto visitors = KitchenVisitorsManager::Instance();
    const bool isLast = visitors && !visitors->SpawnActive();
    const auto leavesSoon = [](auto& seat) {
        return !seat->IsFreeOrder() && seat->Timer() && seat->Timer()->TimerState().NormalizedTime() > 0.7f;
    };
    _isServing = isLast || std::ranges::none_of(seats, [](auto& seat) { return seat->IsFreeOrder(); }) ||
                 std::ranges::any_of(seats, leavesSoon);
    return _isServing;
}

// Lists the open orders with the highest NormalizedTime first, so a visitor at 0.8 comes before
// one at 0.3; equal ones keep their order. Visitors without a timer are left out.
std::vector<SimulatedCook::Foods> SimulatedCook::Wanted() const {
    std::vector<std::pair<float, Foods>> orders;
    for (const OrderStruct& order : _starter->VisitorsHolder->OpenOrders())
        if (order.OrderController && order.VisitorController->Timer())
            orders.push_back({order.VisitorController->Timer()->TimerState().NormalizedTime(),
                              order.OrderController->Ordered().Foods});
    std::stable_sort(orders.begin(), orders.end(), [](auto& a, auto& b) { return a.first > b.first; });
    std::vector<Foods> wanted;
    for (auto& order : orders) wanted.push_back(std::move(order.second));
    return wanted;
}

// Each made dish cancels at most one order: with two orders for the same dish and one of it made,
// one order remains. The order of Wanted is kept.
std::vector<SimulatedCook::Foods> SimulatedCook::Missing(const std::vector<Foods>& made) const {
    std::vector<Foods> missing = Wanted();
    for (const Foods& dish : made) {
        const auto isIt = [&](const Foods& wanted) { return FoodModelUtils::Equals(wanted, dish); };
        const auto found = std::ranges::find_if(missing, isIt);
        if (found != missing.end()) missing.erase(found);
    }
    return missing;
}

bool SimulatedCook::IsCooking(FoodPlace& place) {
    Ref<BaseCookingPlace> cooking = place.Get<BaseCookingPlace>();
    return cooking && cooking->IsCooking();
}

// Goes through the dishes in the order of Wanted, so when two could be served the more urgent one
// wins. A place that can't be tapped is passed over for the next.
bool SimulatedCook::Serve() {
    for (const Foods& dish : Wanted())
        for (const Ref<FoodPlace>& place : _places)
            if (!place->IsEmpty() && !IsCooking(*place) && place->Info() == dish && TapOn(*place))
                return true;
    return false;
}

bool SimulatedCook::ThrowBurntAway() {
    const int taps = GameState::Instance().Get<TripleTapController>().TapsForThrowingAway();
    for (const Ref<FoodPlace>& place : _places)
        if (place->ContainsBurnt() && TapOn(*place, taps)) return true;
    return false;
}

// Throws away one dish that has at least `foods` foods and fits no open order.
bool SimulatedCook::ThrowUnwantedAway(const std::vector<Ref<FoodPlace>>& places, size_t foods) {
    const auto level = KitchenLevelManager::Instance();
    const std::vector<Foods> wanted = Wanted();
    // Without open orders no dish would fit, and the search below would throw away food that the
    // next visitor may want. Levels with a limit on trash forbid throwing away altogether.
    if (wanted.empty() || !level || level->IsLevelLimitActive(LevelLimitType::trash)) return false;
    // A place fits a dish when each of its foods occurs in it, so an unfinished dish is kept as
    // long as some order can still use it.
    const auto fits = [](FoodPlace& place, const Foods& dish) {
        return std::ranges::all_of(place.FoodModels(),
                                   [&](const FoodModel& food) { return Contains(dish, food); });
    };
    for (const Ref<FoodPlace>& place : places)
        if (place->FoodModels().size() >= foods &&
            std::ranges::none_of(wanted, [&](auto& dish) { return fits(*place, dish); }))
            return TapOn(*place, GameState::Instance().Get<TripleTapController>().TapsForThrowingAway());
    return false;
}

// Moves ready food off a cooking place, but only when a place that doesn't cook can take it.
bool SimulatedCook::TakeOffTheFire() {
    for (const Ref<FoodPlace>& place : _places) {
        if (place->IsEmpty() || IsCooking(*place) || !place->ContainsOnlyReady() ||
            !place->Get<BaseCookingPlace>())
            continue;
        const Foods foods = place->FoodModels();
        const bool hasRoom = std::any_of(_places.begin(), _places.end(), [&](const auto& other) {
            return !other->template Get<BaseCookingPlace>() && other->CanCombine(foods);
        });
        if (hasRoom && TapOn(*place)) return true;
    }
    return false;
}

// Looks one cooking step ahead, so raw food in a pan can be compared with the food of an order.
// Ready food stays as it is, even if a further state follows it.
FoodModel SimulatedCook::Becomes(const FoodModel& food) const {
    const StateModel* next = _starter->CombinationInfo->GetNextStateModel({food});
    const bool changes = next && food.State() != CookingState::Ready && !next->After.empty();
    return changes ? next->After[0] : food;
}

bool SimulatedCook::EmptyMachines() {
    for (const Ref<BatchMechanic>& machine : Engine::Scenes::Current().All<BatchMechanic>()) {
        // A locked machine yields null here and is skipped by the next check.
        const Ref<FoodPlace> oven = machine->IsMachineUnlocked() ? machine->CookingPlace->Place() : nullptr;
        if (!oven || oven->IsEmpty() || IsCooking(*oven) || !oven->ContainsOnlyReady()) continue;
        const auto places = PlacesFor(*machine);
        const bool hasRoom = std::ranges::any_of(places, [&](auto& place) { return place->IsEmpty(); });
        if (hasRoom && TapOn(*oven)) return true;
    }
    return false;
}

// An AddingAutoCooker starts without a tap.
static bool WaitsForTap(const Ref<BatchMechanic>& machine) {
    return machine->IsMachineUnlocked() && machine->CookingPlace->Place()->IsEmpty() &&
           !machine.As<AddingAutoCooker>();
}

bool SimulatedCook::FillBoxes() {
    // Starts a box again when fewer than two foods are left in it, before it runs empty.
    for (const Ref<AddingDefaultCooker>& machine : Engine::Scenes::Current().All<AddingDefaultCooker>())
        if (WaitsForTap(machine) && machine->FoodProvider->FoodModels().size() < 2 &&
            TapOn(*machine->CookingPlace))
            return true;
    return false;
}

bool SimulatedCook::FetchFromStations() {
    std::vector<Foods> made;
    // The station places aren't in this list, so a dish waiting at a station still counts as
    // missing and can be fetched.
    for (const Ref<FoodPlace>& place : _places) made.push_back(place->FoodModels());
    const std::vector<Foods> missing = Missing(made);
    for (const auto& machine : Engine::Scenes::Current().All<MultipleFlavorsFoodMechanic>())
        for (const auto& station : machine->FlavorVariants) {
            const auto isWanted = [&](const auto& place) {
                return std::ranges::any_of(missing, [&](const Foods& dish) { return place->Info() == dish; });
            };
            if (std::ranges::none_of(station.Places->AvailablePlaces(), isWanted)) continue;
            // With no free ready place, an unwanted dish is thrown away first, and the station is
            // tapped in a later call.
            if (machine->ReadyPlaces->HasEmptyPlaces()
                    ? TapOn(*station.TapListener)
                    : ThrowUnwantedAway(machine->ReadyPlaces->AvailablePlaces(), 1))
                return true;
        }
    return false;
}

// A machine makes a food either by cooking its raw food or through a station that adds the flavor.
bool SimulatedCook::Makes(const BatchMechanic& machine, const FoodModel& food) const {
    if (Becomes(machine.RawFoodName) == food) return true;
    const auto stations = machine.Get<MultipleFlavorsFoodMechanic>();
    return stations && std::ranges::any_of(stations->FlavorVariants,
                                           [&](const auto& station) { return station.Flavor == food; });
}

// Makes room at the drinks machine in one action: with the ready places full it throws away an
// unwanted drink, otherwise it moves a finished glass on. The search stops at the first glass that
// could be tapped.
bool SimulatedCook::ClearGlasses(const MultipleDrinksMechanic& machine) {
    if (!machine.ReadyPlaces->HasEmptyPlaces())
        return ThrowUnwantedAway(machine.ReadyPlaces->AvailablePlaces(), 1) ||
               ThrowUnwantedAway(machine.CookingPlaces->AvailablePlaces(), 1);
    return std::ranges::any_of(machine.CookingPlaces->AvailablePlaces(), [this](const auto& glass) {
        return !IsCooking(*glass) && glass->ContainsOnlyReady() && TapOn(*glass);
    });
}

bool SimulatedCook::StartMachineFor(const FoodModel& food) {
    for (const Ref<BatchMechanic>& machine : Engine::Scenes::Current().All<BatchMechanic>()) {
        if (!WaitsForTap(machine) || !Makes(*machine, food)) continue;
        const auto places = PlacesFor(*machine);
        const bool hasRoom = std::ranges::any_of(places, [&](const Ref<FoodPlace>& place) {
            // An empty place counts as room only if it doesn't cook itself; one with food must be
            // able to combine with the new food.
            return place->IsEmpty() ? !place->Get<BaseCookingPlace>() : place->CanCombine(food);
        });
        if (hasRoom && TapOn(*machine->CookingPlace)) return true;
    }
    for (const Ref<MultipleFoodsMechanic>& machine : Engine::Scenes::Current().All<MultipleFoodsMechanic>()) {
        if (!machine->IsMachineUnlocked()) continue;
        const auto& variants = machine->CookingVariants;
        // The variants share the machine, so one that is cooking blocks the others.
        if (std::ranges::any_of(variants, [](auto& each) { return each.CookingPlace->IsCooking(); }))
            continue;
        for (const auto& each : variants) {
            if (Becomes(each.RawFood) != food || !each.CookingPlace->Owner().IsActive()) continue;
            if (machine->ReadyPlaces->HasEmptyPlaces()
                    ? TapOn(*each.CookingPlace)
                    : ThrowUnwantedAway(machine->ReadyPlaces->AvailablePlaces(), 1))
                return true;
        }
    }
    return false;
}

// Bakes a dish that an open order still lacks, or that no added food can turn into such a dish.
bool SimulatedCook::Bake() {
    // Gives the foods as they will be after baking, since orders name the baked ones.
    const auto baked = [this](const Ref<FoodPlace>& place) {
        Foods foods;
        for (const FoodModel& food : place->FoodModels()) foods.push_back(Becomes(food));
        return foods;
    };
    for (const auto& machine : Engine::Scenes::Current().All<AssembledCookingMechanic>()) {
        if (!machine->IsMachineUnlocked() || !machine->CookingPlaces->HasEmptyPlaces()) continue;
        const auto& table = machine->AssemblyPlaces->AvailablePlaces();
        // Leaves out the assembly table, or a pizza lying there would cancel the very order it is
        // meant for.
        std::vector<Foods> made;
        for (const Ref<FoodPlace>& place : _places)
            if (!Contains(table, place)) made.push_back(baked(place));
        const std::vector<Foods> missing = Missing(made);
        for (const Ref<FoodPlace>& place : table) {
            if (!place->ContainsFood(machine->RequiredFoodName)) continue;
            const Foods pizza = baked(place);
            const auto isIt = [&](const Foods& dish) { return FoodModelUtils::Equals(dish, pizza); };
            // Tells whether the dish contains everything on the pizza. While a missing order wants
            // dough, cheese and ham, a pizza with dough and cheese waits for the ham.
            const auto takesMore = [&](const Foods& dish) {
                return std::ranges::all_of(
                    pizza, [&](const FoodModel& food) { return FoodModelUtils::FoodsContains(dish, food); });
            };
            if ((std::ranges::any_of(missing, isIt) || std::ranges::none_of(missing, takesMore)) &&
                TapOn(*place))
                return true;
        }
    }
    return false;
}

// Counts the foods already lying about by the name they will have when cooked, then begins the
// first ordered food that this stock doesn't cover.
bool SimulatedCook::BeginWhatIsMissing() {
    std::map<std::string, int> underWay;
    for (const auto* places : {&_places, &_stationPlaces})
        for (const Ref<FoodPlace>& place : *places)
            for (const FoodModel& food : place->FoodModels()) ++underWay[Becomes(food).Name];
    for (const Foods& dish : Wanted())
        for (const FoodModel& food : dish) {
            // Each ordered food uses up one from the stock. With one bun under way and two
            // ordered, the count goes to 0 for the first and to -1 for the second, which is then
            // begun. A name not in the map starts at 0.
            if (--underWay[food.Name] >= 0) continue;
            for (const Ref<FoodProvider>& provider : _providers) {
                if (provider->FoodModels().empty() || Becomes(provider->FoodModels()[0]) != food) continue;
                if (const Ref<MultipleDrinksMechanic> bar =
                        provider->Owner().GetAbove<MultipleDrinksMechanic>();
                    bar && !bar->CookingPlaces->HasEmptyPlaces()) {
                    if (ClearGlasses(*bar)) return true;
                    continue;
                }
                // A topping has to wait until a place can take it.
                const bool isTopping = provider->FoodModels()[0] == food;
                const auto takes = [&](const Ref<FoodPlace>& place) { return place->CanCombine(food); };
                if ((!isTopping || std::ranges::any_of(_places, takes)) && TapOn(*provider)) return true;
            }
            // Machines are tried after the providers, when none of them gave the food.
            if (StartMachineFor(food)) return true;
        }
    return false;
}

bool SimulatedCook::CookInAdvance() {
    for (const auto& stove : Engine::Scenes::Current().All<DefaultFryingMechanic>()) {
        if (!stove->IsMachineUnlocked() || !stove->CookingPlaces->HasEmptyPlaces()) continue;
        const FoodModel ready = Becomes(FoodModel(stove->BaseCookingFoodName));
        const auto takes = [&](const Ref<FoodPlace>& plate) { return plate->CanCombine(ready); };
        const auto isTaken = [](const Ref<FoodPlace>& pan) { return !pan->IsEmpty(); };
        // Fries only while more plates could take the food than pans are in use: with 3 such
        // plates and 2 pans taken it starts another, with 3 taken it doesn't.
        if (std::ranges::count_if(stove->ReadyPlaces->AvailablePlaces(), takes) >
                std::ranges::count_if(stove->CookingPlaces->AvailablePlaces(), isTaken) &&
            TapOn(*stove->CookingFoodProvider))
            return true;
    }
    return false;
}

bool SimulatedCook::TapAnything() {
    const size_t count = _places.size() + _providers.size();
    if (count == 0) return false;
    // One index covers both lists: with 6 places and 4 providers, 7 means the second provider.
    const size_t i = Engine::Random::Current().Int(0, static_cast<int>(count));
    return i < _places.size() ? TapOn(*_places[i]) : TapOn(*_providers[i - _places.size()]);
}

// Returns false without pressing when the tap wouldn't arrive at the target, so that callers can
// try something else. A multiple tap raises Taps by one, since Step makes the remaining presses
// through Tap.
bool SimulatedCook::TapOn(Engine::Component& what, int taps) {
    // The TapListener may be on the machine, above its places.
    const Ref<TapListener> listener = what.Owner().GetAbove<TapListener>();
    const Engine::TapPlace place = Engine::Input::FindTapPlace(listener ? listener->Owner() : what.Owner());
    if (!place.Arrives) return false;
    ++_result.Taps;
    Tap(place.Point, taps - 1);
    return true;
}

// Only presses; the point and the remaining count are kept for Step, which releases and repeats.
void SimulatedCook::Tap(Engine::Vec2 point, int more) {
    Engine::Input::Current().Press(point);
    _isDown = true;
    _tapped = point;
    _tapsLeft = more;
}

// Fills in the outcome, which a level that ends without this event doesn't get. With 12 visitors
// spawned and 9 served, Left is 3.
void SimulatedCook::OnFinished(const LevelFinished& e) {
    _result.IsOver = true;
    _result.Won = e.Win;
    _result.Limit = e.LimitLossReason;
    _result.Left = _spawned - _result.Served;
}

void SimulatedCook::OnItemCompleted(const Visitor_ItemCompleted& e) {
    // Adds 1 for the last dish of an order and 0 for the others, so a visitor counts once.
    _result.Served += e.IsLastDish;
}

// ---- PlayingCook -------------------------------------------------------------------------------------

void PlayingCook::Begin(const CookSkill& skill) {
    Ref<Engine::Object> owner = Engine::Object::Create("PlayingCook");
    owner->Add<PlayingCook>()._cook = Engine::MakeOwned<SimulatedCook>(skill);
}

void PlayingCook::Step() {
    // The cook rests during a lesson, so two players don't tap at the same time.
    if (TutorialFollower::PresentLesson()) return;  // TutorialFollower plays the tutorials
    if (_cook->IsLevelRunning())
        _cook->Step();
    else
        Owner().Destroy();
}

}  // namespace Zadodir
