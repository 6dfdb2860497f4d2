// Plays a kitchen level as a person would: looks at what the guests want and at what lies on the places, and taps.
//
//     SimulatedCook cook({.Reaction = 0.7f, .Mistakes = 0.03f});
//     while (cook.IsLevelRunning()) { game.Frame(1 / 30.f); cook.Step(); }
#pragma once

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/events/KitchenEvents.h"
#include "game/events/LevelEvents.h"
#include "game/kitchen/KitchenTypes.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/visitors/VisitorsHolder.h"
#include "game/ui/windows/WindowManager.h"

struct CookSkill {
    const char* Name = "average";
    float Reaction = 0.7f;   // seconds from one tap to the next
    float Mistakes = 0.03f;  // share of taps that go anywhere
    bool Cooks = true;       // or only waits for the end
};

class SimulatedCook : public Engine::Referable {
public:
    struct Result {
        bool IsOver = false, Won = false;
        float Seconds = 0;  // of the level, until it was decided
        int Money = 0, Likes = 0, Served = 0, Left = 0, Taps = 0;
        Zadodir::LevelLimitType Limit = Zadodir::LevelLimitType::nonLimit;
    };

    explicit SimulatedCook(const CookSkill& skill) : _skill(skill) {
        using Tarvik::EventManager;
        EventManager::Subscribe<Zadodir::LevelFinished>(this, &SimulatedCook::OnFinished);
        EventManager::Subscribe<Zadodir::Visitor_LikeReceived>(this, &SimulatedCook::OnLike);
        EventManager::Subscribe<Zadodir::Visitor_Spawned>(this, &SimulatedCook::OnSpawned);
        EventManager::Subscribe<Zadodir::Visitor_ItemCompleted>(this, &SimulatedCook::OnItemCompleted);
    }

    const Result& Outcome() const { return _result; }
    bool IsLevelRunning() const { return !_result.IsOver; }

    // After each frame.
    void Step() {
        if (_result.IsOver) return;
        const float now = Engine::Clock::Current().Now();
        if (_start < 0) _start = now;
        _result.Seconds = now - _start;
        if (auto level = Zadodir::GameState::TryGetManager<Zadodir::LevelProcessManager>())
            _result.Money = level->EarnedMoney();
        if (std::exchange(_isDown, false)) return Engine::Input::Current().Release();
        if (_tapsLeft > 0) return Tap(_tapped, _tapsLeft - 1);
        if (now < _nextTap) return;
        Look();
        if (!Act()) return;
        _nextTap = now + _skill.Reaction * Engine::Random::Current().Float(0.8f, 1.2f);
    }

private:
    using Foods = std::vector<Zadodir::FoodModel>;
    template <class T>
    using Ref = Engine::Ref<T>;

    void Look() {
        _starter = Engine::Scenes::Current().Get<Zadodir::KitchenStarter>();
        _places.clear();
        _providers.clear();
        if (!_starter || !_starter->GameLevel) return;
        _places = _starter->GameLevel->AllBelow<Zadodir::FoodPlace>();
        _providers = _starter->GameLevel->AllBelow<Zadodir::FoodProvider>();
    }

    bool Act() {
        if (!_starter || !_starter->VisitorsHolder) return false;
        if (Zadodir::WindowManager::Current().HasWindows()) {  // a loss that could still be mended
            Zadodir::WindowManager::Current().TryToHideByBackButton();
            return false;
        }
        if (!_skill.Cooks) return true;
        if (Engine::Random::Current().Float(0, 1) < _skill.Mistakes) return TapAnything();
        return Serve() || ThrowBurntAway() || TakeOffTheFire() || BeginWhatIsMissing();
    }

    // The orders of whoever has waited longest come first.
    std::vector<Foods> Wanted() const {
        std::vector<std::pair<float, Foods>> orders;
        for (const Zadodir::OrderStruct& order : _starter->VisitorsHolder->OpenOrders())
            if (order.OrderController && order.VisitorController->Timer())
                orders.push_back({order.VisitorController->Timer()->TimerState().NormalizedTime(),
                                  order.OrderController->Ordered().Foods});
        std::stable_sort(orders.begin(), orders.end(), [](auto& a, auto& b) { return a.first > b.first; });
        std::vector<Foods> wanted;
        for (auto& order : orders) wanted.push_back(std::move(order.second));
        return wanted;
    }

    static bool IsCooking(Zadodir::FoodPlace& place) {
        Ref<Zadodir::BaseCookingPlace> cooking = place.Get<Zadodir::BaseCookingPlace>();
        return cooking && cooking->IsCooking();
    }

    bool Serve() {
        for (const Foods& dish : Wanted())
            for (const Ref<Zadodir::FoodPlace>& place : _places)
                if (!place->IsEmpty() && !IsCooking(*place) && place->Info() == dish && TapOn(*place))
                    return true;
        return false;
    }

    bool ThrowBurntAway() {
        const int taps = Zadodir::GameState::Instance().TripleTapController().TapsForThrowingAway();
        for (const Ref<Zadodir::FoodPlace>& place : _places)
            if (place->ContainsBurnt() && TapOn(*place, taps)) return true;
        return false;
    }

    // What is done goes where it can wait without burning.
    bool TakeOffTheFire() {
        for (const Ref<Zadodir::FoodPlace>& place : _places) {
            if (place->IsEmpty() || IsCooking(*place) || !place->ContainsOnlyReady() ||
                !place->Get<Zadodir::BaseCookingPlace>())
                continue;
            const Foods foods = place->FoodModels();
            const bool hasRoom = std::any_of(_places.begin(), _places.end(), [&](const auto& other) {
                return !other->template Get<Zadodir::BaseCookingPlace>() && other->CanCombine(foods);
            });
            if (hasRoom && TapOn(*place)) return true;
        }
        return false;
    }

    // What becomes of a food when nobody touches it, up to the moment when it is ready.
    Zadodir::FoodModel Becomes(const Zadodir::FoodModel& food) const {
        const Zadodir::StateModel* next = _starter->CombinationInfo->GetNextStateModel({food});
        const bool changes = next && food.State() != Zadodir::CookingState::Ready && !next->After.empty();
        return changes ? next->After[0] : food;
    }

    bool BeginWhatIsMissing() {
        std::map<std::string, int> underWay;
        for (const Ref<Zadodir::FoodPlace>& place : _places)
            for (const Zadodir::FoodModel& food : place->FoodModels()) ++underWay[Becomes(food).Name];
        for (const Foods& dish : Wanted())
            for (const Zadodir::FoodModel& food : dish) {
                if (--underWay[food.Name] >= 0) continue;
                for (const Ref<Zadodir::FoodProvider>& provider : _providers)
                    if (!provider->FoodModels().empty() && Becomes(provider->FoodModels()[0]) == food &&
                        TapOn(*provider))
                        return true;
            }
        return false;
    }

    bool TapAnything() {
        const size_t count = _places.size() + _providers.size();
        if (count == 0) return false;
        const size_t i = Engine::Random::Current().Int(0, static_cast<int>(count));
        return i < _places.size() ? TapOn(*_places[i]) : TapOn(*_providers[i - _places.size()]);
    }

    bool TapOn(Engine::Component& what, int taps = 1) {
        // A machine may take the taps of all its places.
        const Ref<Zadodir::TapListener> listener = what.Owner().GetAbove<Zadodir::TapListener>();
        const Engine::TapPlace place = Engine::Input::FindTapPlace(listener ? listener->Owner() : what.Owner());
        if (!place.Arrives) return false;
        ++_result.Taps;
        Tap(place.Point, taps - 1);
        return true;
    }
    void Tap(Engine::Vec2 point, int more) {
        Engine::Input::Current().Press(point);
        _isDown = true;
        _tapped = point;
        _tapsLeft = more;
    }

    void OnFinished(const Zadodir::LevelFinished& e) {
        _result.IsOver = true;
        _result.Won = e.Win;
        _result.Limit = e.LimitLossReason;
        _result.Left = _spawned - _result.Served;
    }
    void OnLike() { ++_result.Likes; }
    void OnSpawned() { ++_spawned; }
    void OnItemCompleted(const Zadodir::Visitor_ItemCompleted& e) { _result.Served += e.IsLastDish; }

    CookSkill _skill;
    Result _result;
    int _spawned = 0;
    float _start = -1, _nextTap = 0;
    bool _isDown = false;
    Engine::Vec2 _tapped;
    int _tapsLeft = 0;
    Ref<Zadodir::KitchenStarter> _starter;
    std::vector<Ref<Zadodir::FoodPlace>> _places;
    std::vector<Ref<Zadodir::FoodProvider>> _providers;
};
