// The bridge to the publisher's services. It comes with the very first scene and may be absent.
#pragma once

#include <string>

#include "framework/utils/SingleBehaviour.h"

namespace Zadodir {

class VelkManager : public Tarvik::ImmortalSingleton<VelkManager> {
public:
    std::string LoginId() const { return {}; }
    std::string GetVersion() const { return {}; }
    std::string GetAppId() const { return {}; }
    std::string GetPid() const { return {}; }
    std::string GetLevelCustom() const { return {}; }  // where the player is, for the statistics

    using Parameters = std::vector<std::pair<std::string, std::string>>;
    void OnTjCustom(const std::string& /*eventId*/, const Parameters& /*parameters*/) {}

    // Empties the record that the publisher keeps under this login.
    void ResetGame(const std::string& /*loginId*/) {}

    void CheckDescription() override {}
    void AfterLevelStarted() override {}
};

}  // namespace Zadodir
