// Scenario steps that open the game's windows, with the arguments that they get in play.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> WindowSteps();

}  // namespace Zadodir
