// Scenario steps that open the game's windows, with content as in the game.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> WindowSteps();

}  // namespace Zadodir
