// Stands in for the analytics service: writes a line for each event into the player's folder, so that an hour of play
// can be read as a story.
//
//     08:31:07  level_won  episode=Daybreak, episode_level_number=3, closeness=140, …
#pragma once

#include <string>

namespace Services {

class LocalAnalytics {
public:
    void Receive(const std::string& eventJson);  // the first one begins the story anew

    static std::string Path();

private:
    bool _hasBegun = false;
};

}  // namespace Services
