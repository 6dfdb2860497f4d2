// Stands in for the analytics service: writes a line for each event into the player's folder, so that an hour of play
// can be read as a story.
//
//     08:31:07  level_won  episode=Daybreak, episode_level_number=3, closeness=140, …
//               player  soft_currency=620, progress_level=4      what has changed since the last event
#pragma once

#include <string>

#include "engine/platform/Json.h"

namespace Services {

class LocalAnalytics {
public:
    void Receive(const std::string& eventJson);  // the first event begins the file anew

    static std::string Path();

private:
    bool _hasBegun = false;
    Engine::Json _player = Engine::Json::NewObject();  // the player's properties at the last event
};

}  // namespace Services
