/*
 * Keeps a list of event buses and sweeps it regularly and after scene loads. A bus enters the list
 * when it is subscribed to. Once it has no watchers left it is only marked as Leaving, and the
 * next sweep takes it out, so marking never alters the list during a walk.
 */
#include "framework/events/EventBus.h"

#include "engine/time/Clock.h"

namespace Tarvik {

void BaseEventBus::TryRegister() {
    EventBusManager::Instance().TryRegister(*this);
}

void BaseEventBus::TryUnregister() {
    if (GetHandler().WatcherCount() == 0 && EventBusManager::HasInstance())
        EventBusManager::Instance().TryUnregister(*this);
}

void EventBusManager::Init() {
    Engine::Scenes::Current().Loaded.Add({this, &EventBusManager::OnSceneLoaded});
}

// Resets `_listing`, so that a bus that outlives this manager can register with the next one.
void EventBusManager::Destroyed() {
    for (auto& bus : _eventBuses)
        if (bus) bus->_listing = BaseEventBus::Listing::None;
}

void EventBusManager::TryRegister(BaseEventBus& bus) {
    // A bus marked as Leaving is still in the list, so only None adds it; pushing it again would
    // list it twice.
    if (bus._listing == BaseEventBus::Listing::None) _eventBuses.push_back(&bus);
    bus._listing = BaseEventBus::Listing::Listed;
}

void EventBusManager::TryUnregister(BaseEventBus& bus) {
    if (bus._listing == BaseEventBus::Listing::Listed) bus._listing = BaseEventBus::Listing::Leaving;
}

void EventBusManager::CheckEventBuses(void (BaseEventBus::*act)()) {
    for (size_t i = 0; i < _eventBuses.size(); ++i)
        if (BaseEventBus* bus = _eventBuses[i].Get()) (bus->*act)();
    std::erase_if(_eventBuses, [](const Engine::Ref<BaseEventBus>& bus) {
        if (!bus) return true;
        if (bus->_listing != BaseEventBus::Listing::Leaving) return false;
        bus->_listing = BaseEventBus::Listing::None;
        return true;
    });
}

void EventBusManager::CleanUp() {
    CheckEventBuses(&BaseEventBus::CleanUp);
}
void EventBusManager::CheckEventBusesOnLoad() {
    CheckEventBuses(&BaseEventBus::FixWatchers);
}

void EventBusManager::TryCleanUp() {
    _cleanUpTimer += Engine::Clock::Current().Delta();
    if (_cleanUpTimer <= CleanUpInterval) return;
    // Carries the excess over: at 5.02 seconds, 0.02 count towards the next interval.
    _cleanUpTimer -= CleanUpInterval;
    CleanUp();
}

}  // namespace Tarvik
