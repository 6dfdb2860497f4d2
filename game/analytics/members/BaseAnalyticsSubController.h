// Base of the controllers that report events and user properties, each for one part of the game.
// `AnalyticsController` owns them.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/analytics/AnalyticsController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

class BaseAnalyticsSubController : public Engine::Referable {
public:
    virtual void Init(AnalyticsController& owner) { Owner = &owner; }
    // Called after the player's state was loaded. Some controllers also call it later, to update their user
    // properties.
    virtual void PostInit() = 0;
    virtual void Reset() {
        Owner = nullptr;
        Listening.End();
    }
    virtual void OnAppPause(bool /*inPause*/) {}
    virtual void OnAppQuit() {}

protected:
    template <class T>
    T& Get() const {
        return Owner->Owner().template Get<T>();
    }
    static void Log(const AnalyticsEvent& event) { Tarvik::EventManager::Fire(event); }
    static void SetUserProperty(const std::string& name, AnalyticsEvent::Value value) {
        Tarvik::EventManager::Fire(AnalyticsUserProperty{name, std::move(value)});
    }

    Engine::Ref<AnalyticsController> Owner;
    Tarvik::Subscriptions Listening;
};

}  // namespace Zadodir
