// How the store and the publisher behave in a scenario.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> PaymentSteps();

}  // namespace Zadodir
