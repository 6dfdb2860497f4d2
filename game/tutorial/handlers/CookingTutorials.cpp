/*
 * Teaches the dishes of the kitchens by letting the player cook one. An InitTutorial looks for the
 * unlocked machine, the seats and any toppings it needs, and gives up quietly if one is missing.
 * Most then spawn a guest who orders the dish, and once the guest is there, begin shows step 0,
 * pauses the level's updates and ties kitchen events to the later steps. Tutorials with a single
 * tap use TeachTap instead, and two with a shared pot use LeadThroughCooking. The step numbers
 * here must agree with the tutorial's settings and texts.
 */
#include "game/tutorial/handlers/CookingTutorials.h"

#include "game/kitchen/mechanics/AssembledCookingMechanic.h"
#include "game/kitchen/mechanics/AutoCookingMechanic.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/mechanics/MultipleDrinksMechanic.h"
#include "game/kitchen/mechanics/MultipleFlavorsFoodMechanic.h"
#include "game/kitchen/mechanics/MultipleFoodsMechanic.h"
#include "game/kitchen/mechanics/SeparatePlacesAutoCooker.h"
#include "game/kitchen/mechanics/UnitedCookingMechanic.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/visitors/VisitorOrderController.h"

namespace Zadodir {

using Engine::Ref;
using CookingPlaceRef = Ref<BaseCookingPlace>;

// Gives an empty Ref when the group is missing or has no places, as front() on an empty list is
// undefined.
static Ref<FoodPlace> FirstOf(const Ref<PlaceGroup>& places) {
    return places && places->Count() > 0 ? places->AvailablePlaces().front() : nullptr;
}

void EggsAndJuiceTutorialHandler::InitTutorial() {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const auto juice = FindUnlockedMechanic<SeparatePlacesAutoCooker>("JuiceMachine");
    const Seats seats = FindVisitorOrderControllers();
    // Two guests are needed, one for each dish, so that the juice can be taught after the eggs are
    // served.
    if (!eggs || !juice || seats.size() < 2) return;
    // Runs after InitTutorial has returned. The machines and seats are therefore captured by copy,
    // as references to the locals would dangle.
    const auto begin = [=, this, forEggs = seats[0], forJuice = seats[1]] {
        if (!TryStartStep(0, At(forEggs))) return;
        // Follows the check of step 0 on purpose: if the step is refused, the level goes on as
        // usual.
        PauseUpdateLevelHandler();
        // From here each step waits for what the player does: a tap leads to 1, eggs in the pan to
        // 2, finished eggs to 3, a tap on the pan to 4.
        WhenTapped([=, this] { TryStartStep(1, At(eggs->CookingFoodProvider)); });
        When(eggs->CookingPlaces->OnCookingStarted,
             [this](const CookingPlaceRef& pan) { TryStartStep(2, At(pan)); });
        When(eggs->CookingPlaces->OnCookingFinished, [this](const CookingPlaceRef& pan) {
            TryStartStep(3, At(pan));
            // Holds the finished eggs as they are, so the player can read the step without the
            // pan's timers running on.
            PauseCookingTimers({pan});
            return true;
        });
        When(eggs->CookingPlaces->OnPlaceTap,
             [=, this] { TryStartStep(4, At(FirstOf(eggs->ReadyPlaces), forEggs)); });
        // This step begins JoySeconds after the eggs are served, so that the guest's joy can be seen.
        const auto teachJuice = [=, this] { TryStartStep(5, At(FirstOf(juice->CookingPlaces), forJuice)); };
        When(eggs->ReadyPlaces->OnPlaceTap, [=, this] {
            // Only serving during step 4 counts. An earlier tap on a plate returns false and
            // leaves the lesson where it is.
            if (CurrentStepIndex != 4) return false;
            HideTutorialView();
            After(JoySeconds, {this, teachJuice});
            return true;
        });
        // If the juice is tapped during the JoySeconds, before step 5 is shown, the index is still
        // 4 and the argument is true. After step 5 it is false.
        When(juice->CookingPlaces->OnPlaceGroupTap, [this] { TryCompleteTutorial(CurrentStepIndex == 4); });
    };
    // The orders must match the seats used in begin: the first seat gets the eggs, the second the
    // juice.
    WhenDone(SpawnVisitors({{seats[0], {"FriedEggsAlias00"}}, {seats[1], {"JuiceAlias"}}}), begin);
}

void ToppingTutorialHandler::InitTutorial() {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const Seats seats = FindVisitorOrderControllers();
    // A missing machine makes topping and dish null as well, so the one check below covers all
    // three.
    const Ref<FoodProvider> topping = eggs ? FindUnlockedFoodProvider(eggs->Addings, _topping) : nullptr;
    const Ref<FoodPlace> dish = eggs ? FirstOf(eggs->ReadyPlaces) : nullptr;
    // TrySpawnFoods stands last because it changes the kitchen. The ready eggs appear only if the
    // seat, the topping and the plate exist.
    if (seats.empty() || !topping || !dish || !TrySpawnFoods({{dish, {"FriedEggsReady"}}})) return;
    const auto begin = [=, this, seat = seats[0]] {
        if (!TryStartStep(0, At(seat))) return;
        PauseUpdateLevelHandler();
        WhenTapped([=, this] {
            if (!TryStartStep(1, At(topping))) return;
            // Subscribed within step 1, so a tap on the topping before that step doesn't move the
            // lesson on. In the same way, serving completes it only after step 2 is shown.
            When(topping->OnTap, [=, this] {
                if (!TryStartStep(2, At(dish, seat))) return false;
                When(eggs->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
                return true;
            });
        });
    };
    WhenDone(SpawnVisitors({{seats[0], {_dish}}}), begin);
}

void OvenTutorialHandler::InitTutorial() {
    const auto oven = FindUnlockedMechanic<AutoCookingMechanic>("MuffinOven");
    const Seats seats = FindVisitorOrderControllers();
    if (!oven || seats.empty()) return;
    const auto begin = [=, this] {
        if (!TryStartStep(0, At(oven->CookingPlace))) return;
        PauseUpdateLevelHandler();
        // The lesson ends as soon as the oven is started. It doesn't wait for the muffins to be
        // baked or served.
        When(oven->CookingPlace->OnCookingStarted, [this] { TryCompleteTutorial(false); });
    };
    WhenDone(SpawnVisitors({{seats[0], {"MuffinAlias00"}}}), begin);
}

void MuffinsTutorialHandler::InitTutorial() {
    const auto oven = FindUnlockedMechanic<AutoCookingMechanic>("MuffinOven");
    const Seats seats = FindVisitorOrderControllers();
    // One tap is all there is to teach, so TeachTap gets the place, the guest's seat and the dish
    // to order, and no chain of steps is needed here.
    if (oven && !seats.empty()) TeachTap(oven->CookingPlace, seats[0], "MuffinAlias00");
}

void MilkshakeCookingTutorialHandler::InitTutorial() {
    const auto machine = FindUnlockedMechanic<MultipleFoodsMechanic>("MilkshakeMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!machine || seats.empty()) return;
    const auto begin = [=, this, seat = seats[0]] {
        // A machine without variants gives a null place, which ends the lesson before step 0 and
        // before the level is paused.
        const CookingPlaceRef first =
            machine->CookingVariants.empty() ? nullptr : machine->CookingVariants[0].CookingPlace;
        if (!first || !TryStartStep(0, At(first))) return;
        PauseUpdateLevelHandler();
        When(first->OnCookingStarted, [this](const CookingPlaceRef& place) { TryStartStep(1, At(place)); });
        When(first->OnStateChanged, [=, this](const FoodPlaceState& e) {
            // The event reports each change of state, and only a finished shake matters here.
            if (e.State != CookingState::Ready) return;
            const auto& places = machine->ReadyPlaces->AvailablePlaces();
            // Looks for the ready place that really holds a shake, which needn't be the first. If
            // all are empty, the step gets an empty target.
            const auto filled = std::ranges::find_if(places, [](auto& each) { return !each->IsEmpty(); });
            // If the step can't be shown, the level has to be continued here, because no listener
            // that completes the lesson is added after this return.
            if (!TryStartStep(2, At(filled == places.end() ? Ref<FoodPlace>() : *filled, seat)))
                return ContinueLevel();
            // The shake may be tapped at the machine or at a ready place, and either tap completes
            // the lesson.
            When(first->Place()->OnTap, [this] { TryCompleteTutorial(false); });
            When(machine->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
        });
    };
    WhenDone(SpawnVisitors({{seats[0], {"StrawberryMilkshakeAlias"}}}), begin);
}

void IceCreamCookingTutorialHandler::InitTutorial() {
    const auto machine = FindUnlockedMechanic<AutoCookingMechanic>("IceCreamMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!machine || seats.empty()) return;
    // The guest sits on the last seat, and the order below has to use the same one. back() relies
    // on the check for empty seats above.
    const auto begin = [=, this, seat = seats.back()] {
        const CookingPlaceRef place = machine->CookingPlace;
        if (!TryStartStep(0, At(place))) return;
        PauseUpdateLevelHandler();
        When(place->OnCookingStarted, [=, this] { TryStartStep(1, At(place)); });
        When(place->OnStateChanged, [=, this](const FoodPlaceState& e) {
            if (e.State != CookingState::Ready) return;
            TryStartStep(2, At(place, seat));
            // Added only when the ice cream is ready, so an earlier tap on a ready place doesn't
            // complete the lesson.
            When(machine->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
        });
    };
    WhenDone(SpawnVisitors({{seats.back(), {"IceCreamVanillaAlias00"}}}), begin);
}

void WaffleCookingTutorialHandler::InitTutorial() {
    const auto waffles = FindUnlockedMechanic<DefaultFryingMechanic>("WaffleIron");
    const Seats seats = FindVisitorOrderControllers();
    if (!waffles || seats.empty()) return;
    const auto begin = [=, this, seat = seats[0]] {
        // Points at the batter's provider and the guest together, so no separate step is spent on
        // the order.
        if (!TryStartStep(0, At(waffles->CookingFoodProvider, seat))) return;
        PauseUpdateLevelHandler();
        When(waffles->CookingPlaces->OnCookingStarted,
             [this](const CookingPlaceRef& iron) { TryStartStep(1, At(iron)); });
        When(waffles->CookingPlaces->OnCookingFinished, [this](const CookingPlaceRef& iron) {
            TryStartStep(2, At(iron));
            // Holds the finished waffle while step 2 asks the player to take it from the iron.
            PauseCookingTimers({iron});
            return true;
        });
        When(waffles->CookingPlaces->OnPlaceTap,
             [=, this] { TryStartStep(3, At(FirstOf(waffles->ReadyPlaces), seat)); });
        // Has no check of the step: a tap on a ready place completes the lesson even if the player
        // runs ahead of it.
        When(waffles->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
    };
    WhenDone(SpawnVisitors({{seats[0], {"WaffleAlias00"}}}), begin);
}

void CocoaCookingTutorialHandler::InitTutorial() {
    const auto samovar = FindUnlockedMechanic<SeparatePlacesAutoCooker>("CocoaMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!samovar || seats.empty()) return;
    const auto begin = [=, this, seat = seats.back()] {
        const CookingPlaceRef mug = samovar->CookingPlaces->FryPlaces.front();
        if (!TryStartStep(0, At(mug))) return;
        PauseUpdateLevelHandler();
        // Shared by both ways on: at once when the mug isn't cooking, or later when it becomes
        // ready.
        const auto serve = [=, this] {
            TryStartStep(1, At(mug, seat));
            When(samovar->CookingPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
        };
        // This machine fills its mugs by itself, so the cocoa may be done before the guest
        // arrives. Waiting for a change to Ready could then take forever.
        if (!mug->IsCooking()) return serve();
        When(mug->OnStateChanged, [serve](const FoodPlaceState& e) {
            // Other changes of state return false and the wait goes on. Ready shows the serving
            // step and returns true.
            if (e.State != CookingState::Ready) return false;
            serve();
            return true;
        });
    };
    WhenDone(SpawnVisitors({{seats.back(), {"CocoaAlias00"}}}), begin);
}

void PizzaCookingTutorialHandler::InitTutorial() {
    const auto machine = FindUnlockedMechanic<AssembledCookingMechanic>("PizzaOven");
    const Seats seats = FindVisitorOrderControllers();
    const Ref<FoodProvider> cheese = machine ? FindUnlockedFoodProvider(machine->Addings, "Cheese") : nullptr;
    const Ref<FoodProvider> pepperoni =
        machine ? FindUnlockedFoodProvider(machine->Addings, "Pepperoni") : nullptr;
    // Only the toppings are tested, since both are null when the oven wasn't found.
    if (seats.empty() || !cheese || !pepperoni) return;
    const auto begin = [=, this, seat = seats[0]] {
        if (!TryStartStep(0, At(seat))) return;
        PauseUpdateLevelHandler();
        // The order of the lesson is tap, cheese, pepperoni, assembly place, oven, serving, which
        // are the steps 0 to 5 after the guest is shown.
        WhenTapped([=, this] { TryStartStep(1, At(cheese)); });
        When(cheese->OnTap, [=, this] { TryStartStep(2, At(pepperoni)); });
        When(pepperoni->OnTap, [=, this] { TryStartStep(3, At(machine->AssemblyPlaces)); });
        When(machine->CookingPlaces->OnCookingStarted,
             [this](const CookingPlaceRef& place) { TryStartStep(4, At(place)); });
        When(machine->CookingPlaces->OnCookingFinished, [=, this](const CookingPlaceRef& place) {
            // If step 5 is refused, the timers keep running and no listener for completion is
            // added, so a later pizza can still bring the step.
            if (!TryStartStep(5, At(place, seat))) return;
            PauseCookingTimers({place});
            When(machine->CookingPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
        });
    };
    WhenDone(SpawnVisitors({{seats[0], {"PizzaAlias01"}}}), begin);
}

void PastaCookingTutorialHandler::InitTutorial() {
    const auto pasta = FindUnlockedMechanic<DefaultFryingMechanic>("PastaPot");
    const Seats seats = FindVisitorOrderControllers();
    const Ref<FoodProvider> sauce = pasta ? FindUnlockedFoodProvider(pasta->Addings, "TomatoSauce") : nullptr;
    // The guest sits on the third seat, index 2, so at least three seats are needed.
    if (seats.size() < 3 || !sauce) return;
    const auto begin = [=, this, seat = seats[2]] {
        if (!TryStartStep(0, At(pasta->CookingFoodProvider, seat))) return;
        PauseUpdateLevelHandler();
        When(pasta->CookingPlaces->OnCookingStarted,
             [this](const CookingPlaceRef& pot) { TryStartStep(1, At(pot)); });
        When(pasta->CookingPlaces->OnCookingFinished, [this](const CookingPlaceRef& pot) {
            if (TryStartStep(2, At(pot))) PauseCookingTimers({pot});
        });
        When(pasta->ReadyPlaces->OnFoodPlaced, [=, this] {
            // Pasta that reaches a plate counts only while step 2 asks for it. Otherwise the sauce
            // would be pointed at too early or again.
            if (CurrentStepIndex == 2) TryStartStep(3, At(sauce));
        });
        When(sauce->OnTap, [=, this] { TryStartStep(4, At(FirstOf(pasta->ReadyPlaces), seat)); });
        // Serving without sauce happens at step 3 or before and passes true. After the sauce step
        // 4 is on screen and false is passed.
        When(pasta->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(CurrentStepIndex < 4); });
    };
    WhenDone(SpawnVisitors({{seats[2], {"SpaghettiAlias00"}}}), begin);
}

void PineappleTutorialHandler::InitTutorial() {
    const auto machine = FindUnlockedMechanic<AssembledCookingMechanic>("PizzaOven");
    const Seats seats = FindVisitorOrderControllers();
    const Ref<FoodProvider> pineapple =
        machine ? FindUnlockedFoodProvider(machine->Addings, "Pineapple") : nullptr;
    if (seats.empty() || !pineapple) return;
    const auto begin = [=, this, seat = seats[0]] {
        if (!TryStartStep(0, At(pineapple, seat))) return;
        PauseUpdateLevelHandler();
        // Only shows the new topping and the guest who wants it. A tap completes the lesson, and
        // no pizza has to be made.
        WhenTapped([this] { TryCompleteTutorial(false); });
    };
    WhenDone(SpawnVisitors({{seats[0], {"PizzaAlias04"}}}), begin);
}

void SaladCookingTutorialHandler::InitTutorial() {
    const auto spinner = FindUnlockedMechanic<AutoCookingMechanic>("SaladSpinner");
    const Seats seats = FindVisitorOrderControllers();
    const Ref<FoodProvider> tomatoes =
        spinner ? FindUnlockedFoodProvider(spinner->Addings, "Tomatoes") : nullptr;
    if (seats.empty() || !tomatoes) return;
    const auto begin = [=, this, seat = seats[0]] {
        const CookingPlaceRef place = spinner->CookingPlace;
        if (!TryStartStep(0, At(place, seat))) return;
        PauseUpdateLevelHandler();
        When(place->OnCookingStarted, [=, this] { TryStartStep(1, At(place)); });
        When(place->OnStateChanged, [=, this](const FoodPlaceState& e) {
            // The tomatoes are pointed at only once the spinner is done, since they go onto the
            // finished salad.
            if (e.State == CookingState::Ready) TryStartStep(2, At(tomatoes));
        });
        When(tomatoes->OnTap, [=, this] { TryStartStep(3, At(FirstOf(spinner->ReadyPlaces), seat)); });
        // True if the salad is served before step 3, that is, without waiting for the tomatoes'
        // step to end.
        When(spinner->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(CurrentStepIndex < 3); });
    };
    WhenDone(SpawnVisitors({{seats[0], {"SaladAlias01"}}}), begin);
}

void LemonadeCookingTutorialHandler::InitTutorial() {
    const auto bar = FindUnlockedMechanic<MultipleDrinksMechanic>("LemonadeBar");
    const Seats seats = FindVisitorOrderControllers();
    if (!bar || seats.empty()) return;
    const auto begin = [=, this, seat = seats.back()] {
        if (!TryStartStep(0, At(bar->CookingVariants[0].FoodProvider, seat))) return;
        PauseUpdateLevelHandler();
        When(bar->CookingPlaces->OnCookingFinished, [=, this](const CookingPlaceRef& glass) {
            TryStartStep(1, At(glass, seat));
            // Serving counts only after a glass has been filled, because the listener is added by
            // that event.
            When(bar->CookingPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
        });
    };
    WhenDone(SpawnVisitors({{seats.back(), {"LemonadeAlias"}}}), begin);
}

// Leads through the steps 0 to 2 of a pot that fills several plates: start it, wait, empty it.
// What comes after differs by dish, so the caller passes it in as emptied, which should show step
// 3.
void SharedPotTutorialHandler::LeadThroughCooking(const CookingPlaceRef& pot,
                                                  const std::function<void()>& emptied) {
    if (!TryStartStep(0, At(pot))) return;
    PauseUpdateLevelHandler();
    When(pot->OnCookingStarted, [=, this] {
        // Cooking may start again later in the lesson. The check keeps that from going back to
        // step 1.
        if (CurrentStepIndex == 0) TryStartStep(1, At(pot));
    });
    When(pot->OnStateChanged, [=, this](const FoodPlaceState& e) {
        // Timers are held only if step 2 is really shown, so a pot that gets ready at another time
        // runs on normally.
        if (e.State != CookingState::Ready || !TryStartStep(2, At(pot))) return;
        PauseCookingTimers({pot});
    });
    When(pot->Place()->OnPlaceFreed, [=, this] {
        // The place can also be freed outside the lesson's order. Only emptying it during step 2
        // leads on to the caller's step.
        if (CurrentStepIndex == 2) emptied();
    });
}

void SoupCookingTutorialHandler::InitTutorial() {
    const auto soup = FindUnlockedMechanic<MultipleFlavorsFoodMechanic>("SoupKettle");
    const Seats seats = FindVisitorOrderControllers();
    if (!soup || seats.size() < 3) return;
    const auto begin = [=, this, seat = seats[2]] {
        const Ref<TapListener> pot = soup->FlavorVariants[0].TapListener;
        // The finished soup moves on to a separate pot with a tap listener for its flavor. Step 3
        // points there, while the steps before point at the cooking place.
        LeadThroughCooking(soup->CookingPlace, [=, this] { TryStartStep(3, At(pot)); });
        When(pot->OnTap, [=, this] {
            // Tapping the pot before step 3 changes nothing in the lesson.
            if (CurrentStepIndex == 3) TryStartStep(4, At(FirstOf(soup->ReadyPlaces), seat));
        });
        When(soup->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(false); });
    };
    WhenDone(SpawnVisitors({{seats[2], {"SoupAlias00"}}}), begin);
}

void PaellaCookingTutorialHandler::InitTutorial() {
    const auto paella = FindUnlockedMechanic<AutoCookingMechanic>("PaellaPan");
    const Seats seats = FindVisitorOrderControllers();
    // Uses seats[3], so there must be four seats or more.
    if (!paella || seats.size() < 4) return;
    const auto begin = [=, this, seat = seats[3]] {
        LeadThroughCooking(paella->CookingPlace,
                           [=, this] { TryStartStep(3, At(FirstOf(paella->ReadyPlaces), seat)); });
        // True when a plate is served before step 3 was shown, and false from step 3 on.
        When(paella->ReadyPlaces->OnPlaceTap, [this] { TryCompleteTutorial(CurrentStepIndex < 3); });
    };
    WhenDone(SpawnVisitors({{seats[3], {"PaellaAlias"}}}), begin);
}

void FruitIceTutorialHandler::InitTutorial() {
    const auto ice = FindUnlockedMechanic<UnitedCookingMechanic>("IceMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (ice && seats.size() > 3) TeachTap(ice->CookingPlace, seats[3], "FruitIceAlias");
}

void MachineTutorialHandler::InitTutorial() {
    const Seats seats = FindVisitorOrderControllers();
    // Works for whichever machine the data names, so it searches the places of the scene instead
    // of asking for a type of mechanic. If no place matches, no lesson begins.
    for (const CookingPlaceRef& place : Engine::Scenes::Current().All<BaseCookingPlace>()) {
        // While a machine is locked, its places don't know its name.
        if (place->Machine().Name != _machine || seats.empty()) continue;
        // Measures sideways only. For a place at x = 2 and seats at -1, 1.5 and 4 the distances
        // are 3, 0.5 and 2, so the second seat is chosen.
        const auto distance = [x = place->Owner().Position().X](auto& seat) {
            return std::abs(seat->Owner().Position().X - x);
        };
        // min needs at least one seat, which the check above ensures, and takes the first of
        // equally near ones. The return ends the search, so a machine with several places is
        // taught at just one.
        return TeachTap(place, std::ranges::min(seats, {}, distance), _dish);
    }
}

}  // namespace Zadodir
