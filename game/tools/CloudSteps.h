// Scenario steps for the cloud, the accounts with which players log in, and time.
#pragma once

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> CloudSteps();

// Advances the game's clock, and the cloud's if there is one.
void PassTime(double seconds);

}  // namespace Zadodir
