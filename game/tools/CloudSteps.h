// Steps of scenarios about what lies outside the game: the cloud, the accounts elsewhere, and time.
#pragma once

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> CloudSteps();

// For everybody: on the game's clock, and on the cloud's where there is one.
void PassTime(double seconds);

}  // namespace Zadodir
