// The picture resolutions of bundles, and the sources that bundles come from.
#pragma once

#include "engine/data/Enum.h"

namespace Tarvik {

NAMED_ENUM_AS(BundlesType, .AnyCase(), None = 0, LD = 1, SD = 2, HD = 3)
NAMED_ENUM(BundlesSource, CDN = 0, Client = 1)

}  // namespace Tarvik
