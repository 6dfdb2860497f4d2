// Scenario steps for purchases and adverts, and for how the store and the publisher answer.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> PaymentSteps();

}  // namespace Zadodir
