#include "game/analytics/AnalyticsTypes.h"

#include "engine/object/ComponentTypes.h"
