// Scenario steps for payments in the store and at the publisher.
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> PaymentSteps();

}  // namespace Zadodir
