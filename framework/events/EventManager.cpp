/*
 * Sweeps the handlers of all event types, driven by a helper object that the manager's constructor
 * creates. The helper adds up frame times for the regular sweep, and listens for scene loads while
 * it is enabled.
 */
#include "framework/events/EventManager.h"

#include "engine/object/Scene.h"
#include "engine/time/Clock.h"

namespace Tarvik {

namespace {

// Calls EventManager::CleanUp regularly, and CheckHandlersOnLoad after each scene load.
class EventHelper final : public Engine::Component {
public:
    // The constructor makes just one helper, so it must outlive the scene it was made in, or the
    // sweeps would stop.
    void Created() override { Owner().SurviveSceneLoads(); }
    void Enabled() override { Engine::Scenes::Current().Loaded.Add({this, &EventHelper::OnSceneLoaded}); }
    void Disabled() override { Engine::Scenes::Current().Loaded.Remove({this, &EventHelper::OnSceneLoaded}); }
    void Step() override {
        if (_cleanupTimer > EventManager::CleanUpInterval) {
            EventManager::Instance().CleanUp();
            _cleanupTimer = 0;
        } else {
            _cleanupTimer += Engine::Clock::Current().Delta();
        }
    }

private:
    void OnSceneLoaded(Engine::Scene&, Engine::LoadMode) { EventManager::Instance().CheckHandlersOnLoad(); }

    float _cleanupTimer = 0;
};

}  // namespace

EventManager::EventManager() {
    Engine::Object::Create("[EventHelper]")->Add<EventHelper>();
}

void EventManager::CleanUp() {
    // An index stays valid if HandlerOf appends a handler during the loop; an iterator might not.
    for (size_t i = 0; i < _handlers.size(); ++i) _handlers[i]->CleanUp();
}

void EventManager::CheckHandlersOnLoad() {
    for (size_t i = 0; i < _handlers.size(); ++i) _handlers[i]->FixWatchers();
}

}  // namespace Tarvik
