// Test programs that crash tell where.
#include "engine/platform/StackTrace.h"

static const bool IsTold = (Engine::TellCrashes(), true);
