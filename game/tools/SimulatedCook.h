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
    float Reaction = 0.7f;    // seconds between two taps
    float Mistakes = 0.03f;   // fraction of random taps
    bool Cooks = true;        // false: waits for the end of the level
    bool Gathers = false;     // serves several dishes at once when all seats are taken
    bool PlansAhead = false;  // also cooks food that isn't ordered yet
};

class SimulatedCook : public Engine::Referable {
public:
    struct Result {
        bool IsOver = false, Won = false;
        float Seconds = 0;      // duration of the level until its result
        float Goal = 0;         // the reached fraction of the goal
        float GoalSeconds = 0;  // time until the goal was reached, or until the end
        int Money = 0, Likes = 0, Served = 0, Left = 0, Taps = 0;
        float Service = 0;               // seconds from the first order to the end of the last one
        std::array<float, 3> Waiting{};  // seconds of Service with at least one, two and three guests waiting
        // Seconds of Service without anything to tap: the longest pause, and all pauses together.
        float LongestPause = 0, Idle = 0;
        LevelLimitType Limit = LevelLimitType::nonLimit;
    };

    explicit SimulatedCook(const CookSkill& skill);

    const Result& Outcome() const { return _result; }
    bool IsLevelRunning() const { return !_result.IsOver; }
    // Called after each frame.
    void Step();

private:
    using Foods = std::vector<FoodModel>;

    void WatchTheCounter(float seconds);
    void Look();
    bool Act();
    bool IsTimeToServe();
    // The open orders, starting with the most impatient guest's.
    std::vector<Foods> Wanted() const;
    // The orders for which no dish was made yet.
    std::vector<Foods> Missing(const std::vector<Foods>& made) const;
    static bool IsCooking(FoodPlace& place);
    bool Serve();
    bool ThrowBurntAway();
    // Moves ready food to places where it can't burn.
    bool TakeOffTheFire();
    // The ready food that `food` turns into.
    FoodModel Becomes(const FoodModel& food) const;
    bool ThrowUnwantedAway(const std::vector<Engine::Ref<FoodPlace>>& places, size_t foods);
    bool EmptyMachines();
    // Refills boxes whose food is made by a machine.
    bool FillBoxes();
    // Fetches ordered food from the stations of a machine.
    bool FetchFromStations();
    bool Makes(const BatchMechanic& machine, const FoodModel& food) const;
    bool StartMachineFor(const FoodModel& food);
    // Throws drinks away that no guest has ordered, to get empty glasses.
    bool ClearGlasses(const MultipleDrinksMechanic& machine);
    bool Bake();
    bool BeginWhatIsMissing();
    // Cooks food from boxes without an order.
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
    float _emptyFor = 0;  // how long there has been no guest
    bool _hasBegun = false;
    bool _isServing = false;
    bool _isDown = false;
    Engine::Vec2 _tapped;
    int _tapsLeft = 0;
    Engine::Ref<KitchenStarter> _starter;
    std::vector<Engine::Ref<FoodPlace>> _places, _stationPlaces;
    std::vector<Engine::Ref<FoodProvider>> _providers;
};

// Cooks by itself until the level ends.
class PlayingCook final : public Engine::Component {
public:
    static void Begin(const CookSkill& skill);  // ends with the level

    void Step() override;

private:
    Engine::Owned<SimulatedCook> _cook;
};

}  // namespace Zadodir
