// Stands in for the analytics service: writes the events into "analytics.txt" in the player's folder. A
// second line tells which of the player's properties have changed since the event before:
//
//     08:31:07  shop_open  moment_of_need=false
//               player  soft_currency=620, energy_count=7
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
