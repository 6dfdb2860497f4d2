// The bridge to the publisher's services. It comes with the very first scene and may be absent.
#pragma once

#include <string>

#include "framework/utils/SingleBehaviour.h"

namespace Zadodir {

class VelkManager : public Tarvik::ImmortalSingleton<VelkManager> {
public:
    std::string LoginId() const { return {}; }

    // Empties the record that the publisher keeps under this login.
    void ResetGame(const std::string& /*loginId*/) {}

    void CheckDescription() override {}
    void AfterLevelStarted() override {}
};

}  // namespace Zadodir
