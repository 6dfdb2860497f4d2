// Steps of scenarios that open the game's windows, with what the game would show there.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> WindowSteps();

}  // namespace Zadodir
