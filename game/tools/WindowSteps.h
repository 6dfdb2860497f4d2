// Scenario steps that open the game's windows, with sample arguments where a window needs some.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> WindowSteps();

}  // namespace Zadodir
