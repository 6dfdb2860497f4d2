// The kinds of adverts.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(AdType, .AnyCase(), Rewarded = 0, Interstitial = 1, Unknown = -1)

}  // namespace Zadodir
