// Scenario steps that press keys, and that press, change and try the options of the testers' panel.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> DebugSteps();

}  // namespace Zadodir
