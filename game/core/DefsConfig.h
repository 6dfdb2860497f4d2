// Settings that most features share, as the main config pack brings them.
#pragma once

#include "framework/utils/TimeDelta.h"

namespace Zadodir {

struct CommonInfo {
    Tarvik::TimeDelta NetworkCheckInterval;
};

struct DefsConfig {
    Zadodir::CommonInfo CommonInfo;
};

}  // namespace Zadodir
