#include "game/analytics/GAManager.h"

#include <thread>

#include "engine/object/Object.h"
#include "services/StandIn.h"
#include "services/analytics/DesignEvents.h"

namespace Zadodir {

static Services::DesignEvents& Service() {
    return Services::Provided<Services::DesignEvents, Services::LocalDesignEvents>();
}

void GAManager::Created() {
    Owner().SurviveSceneLoads();
}

void GAManager::Started() {
    Service().Init();
    const std::thread::id mainThread = std::this_thread::get_id();
    _watch = std::make_unique<Engine::ConsoleWatch>([mainThread](const Engine::ConsoleLine& line) {
        if (std::this_thread::get_id() == mainThread) TrackExceptionEvent(line);
    });
}

void GAManager::TrackExceptionEvent(const Engine::ConsoleLine& line) {
    if (line.Level == Engine::ConsoleLevel::Error) Service().Send("Exception");
}

}  // namespace Zadodir
