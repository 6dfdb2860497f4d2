// Makes test programs print where they crash.
#include "engine/platform/StackTrace.h"

static const bool IsTold = (Engine::TellCrashes(), true);
