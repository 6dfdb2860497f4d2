// Plays a kitchen level as a person would: looks at what the guests want and at what lies on the places, and taps.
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
    float Reaction = 0.7f;    // seconds from one tap to the next
    float Mistakes = 0.03f;   // share of taps that go anywhere
    bool Cooks = true;        // or only waits for the end
    bool Gathers = false;     // serves when the counter is full, all in one go
    bool PlansAhead = false;  // cooks also what nobody wants yet
};

class SimulatedCook : public Engine::Referable {
public:
    struct Result {
        bool IsOver = false, Won = false;
        float Seconds = 0;      // of the level, until it was decided
        float Goal = 0;         // how much of it was reached
        float GoalSeconds = 0;  // until all of it was, or the end
        int Money = 0, Likes = 0, Served = 0, Left = 0, Taps = 0;
        float Service = 0;                 // seconds from the first order to the end of the last one,
        std::array<float, 3> Waiting{};    // and with at least one, two and three guests waiting
        float LongestPause = 0, Idle = 0;  // of that time, with nothing to tap: at once, and altogether
        LevelLimitType Limit = LevelLimitType::nonLimit;
    };

    explicit SimulatedCook(const CookSkill& skill);

    const Result& Outcome() const { return _result; }
    bool IsLevelRunning() const { return !_result.IsOver; }
    // After each frame.
    void Step();

private:
    using Foods = std::vector<FoodModel>;

    void WatchTheCounter(float seconds);
    void Look();
    bool Act();
    bool IsTimeToServe();
    // The orders of whoever has waited longest come first.
    std::vector<Foods> Wanted() const;
    // Without those of them that have been made.
    std::vector<Foods> Missing(const std::vector<Foods>& made) const;
    static bool IsCooking(FoodPlace& place);
    bool Serve();
    bool ThrowBurntAway();
    // What is done goes where it can wait without burning.
    bool TakeOffTheFire();
    // What becomes of a food when nobody touches it, up to the moment when it is ready.
    FoodModel Becomes(const FoodModel& food) const;
    bool ThrowUnwantedAway(const std::vector<Engine::Ref<FoodPlace>>& places, size_t foods);
    bool EmptyMachines();
    // Boxes whose food is made in this kitchen never run dry.
    bool FillBoxes();
    // What stands ready at a station is fetched for whoever wants it.
    bool FetchFromStations();
    bool Makes(const BatchMechanic& machine, const FoodModel& food) const;
    bool StartMachineFor(const FoodModel& food);
    // Drinks that nobody wants any more stand in the way of others.
    bool ClearGlasses(const MultipleDrinksMechanic& machine);
    bool Bake();
    bool BeginWhatIsMissing();
    // What cooks by a tap on its box is good to have.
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
    float _emptyFor = 0;  // the counter
    bool _hasBegun = false;
    bool _isServing = false;
    bool _isDown = false;
    Engine::Vec2 _tapped;
    int _tapsLeft = 0;
    Engine::Ref<KitchenStarter> _starter;
    std::vector<Engine::Ref<FoodPlace>> _places, _stationPlaces;
    std::vector<Engine::Ref<FoodProvider>> _providers;
};

// Does so by itself, as long as its object lives.
class PlayingCook final : public Engine::Component {
public:
    static void Begin(const CookSkill& skill);  // until the level is over

    void Step() override;

private:
    Engine::Owned<SimulatedCook> _cook;
};

}  // namespace Zadodir
