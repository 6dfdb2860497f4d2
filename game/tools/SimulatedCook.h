// Plays a kitchen level as a person would: looks at the orders and the places, and taps.
//
//     SimulatedCook cook({.Reaction = 0.7f, .Mistakes = 0.03f});
//     while (cook.IsLevelRunning()) { game.Frame(1 / 30.f); cook.Step(); }
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class BatchMechanic;
class FoodPlace;
class FoodProvider;
class KitchenStarter;
class MultipleDrinksMechanic;
struct LevelFinished;
struct Visitor_ItemCompleted;

struct CookSkill {
    const char* Name = "average";
    float Reaction = 0.7f;   // average seconds until the next action, if there is something to do
    float Mistakes = 0.03f;  // probability, at each decision, of a tap on a random place or box
    bool Cooks = true;       // false: waits for the end of the level
    // Serves no dish until all seats are taken, a guest is about to leave or no more guests will come.
    bool Gathers = false;
    bool PlansAhead = false;  // also cooks food that isn't ordered yet
};

class SimulatedCook : public Engine::Referable {
public:
    struct Result {
        bool IsOver = false, Won = false;
        float Seconds = 0;      // from the first Step to the end of the level
        float Goal = 0;         // the reached fraction of the goal
        float GoalSeconds = 0;  // time until the goal was reached, or until the end
        int Money = 0, Likes = 0, Served = 0, Left = 0, Taps = 0;
        // Seconds from the first order to the end of the last one, except under open windows.
        float Service = 0;
        std::array<float, 3> Waiting{};  // seconds of Service with at least one, two and three guests waiting
        // Seconds in which the cook found nothing to do after the first order: the longest pause, and all
        // together.
        float LongestPause = 0, Idle = 0;
        LevelLimitType Limit = LevelLimitType::nonLimit;
    };

    explicit SimulatedCook(const CookSkill& skill);

    const Result& Outcome() const { return _result; }
    bool IsLevelRunning() const { return !_result.IsOver; }
    void Step();

private:
    using Foods = std::vector<FoodModel>;

    void WatchTheCounter(float seconds);
    void Look();
    bool Act();
    bool IsTimeToServe();
    // The open orders, starting with the most impatient guest's.
    std::vector<Foods> Wanted() const;
    // The open orders that no dish in `made` meets.
    std::vector<Foods> Missing(const std::vector<Foods>& made) const;
    static bool IsCooking(FoodPlace& place);
    bool Serve();
    bool ThrowBurntAway();
    bool TakeOffTheFire();
    // What raw `food` becomes when it is cooked. Any other food stays as it is.
    FoodModel Becomes(const FoodModel& food) const;
    bool ThrowUnwantedAway(const std::vector<Engine::Ref<FoodPlace>>& places, size_t foods);
    bool EmptyMachines();
    // Refills boxes whose food is made by a machine.
    bool FillBoxes();
    bool FetchFromStations();
    bool Makes(const BatchMechanic& machine, const FoodModel& food) const;
    bool StartMachineFor(const FoodModel& food);
    // Makes room for the next drink: moves a finished one out of its glass, or throws away one that no guest
    // has ordered.
    bool ClearGlasses(const MultipleDrinksMechanic& machine);
    bool Bake();
    bool BeginWhatIsMissing();
    bool CookInAdvance();
    bool TapAnything();
    bool TapOn(Engine::Component& what, int taps = 1);
    void Tap(Engine::Vec2 point, int more);

    void OnFinished(const LevelFinished& e);
    void OnLike() { ++_result.Likes; }
    void OnSpawned() { ++_spawned; }
    void OnItemCompleted(const Visitor_ItemCompleted& e);

    CookSkill _skill;
    Result _result;
    int _spawned = 0;
    float _start = -1, _nextTap = 0;
    float _emptyFor = 0;  // seconds for which no guest has been there
    bool _hasBegun = false;
    bool _isServing = false;
    bool _isDown = false;
    Engine::Vec2 _tapped;
    int _tapsLeft = 0;
    Engine::Ref<KitchenStarter> _starter;
    std::vector<Engine::Ref<FoodPlace>> _places, _stationPlaces;
    std::vector<Engine::Ref<FoodProvider>> _providers;
};

// Plays the present level in the running game, and destroys its object when the level has ended.
class PlayingCook final : public Engine::Component {
public:
    static void Begin(const CookSkill& skill);

    void Step() override;

private:
    Engine::Owned<SimulatedCook> _cook;
};

}  // namespace Zadodir
