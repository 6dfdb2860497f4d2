// Scenario steps for the testers' panel.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> DebugSteps();

}  // namespace Zadodir
