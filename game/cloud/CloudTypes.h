// The ways to log in to the cloud, and the results of a login and of uploading the player's progress.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(ConnectorType, None = 0, Anonymous = 1, Facebook = 2, External = 3, Apple = 4, Google = 5)
NAMED_ENUM(LoginResultState, Success = 0, Cancelled = 1, Error = 2)
// `Local` is this device's copy of the progress, `Remote` the one in the cloud.
NAMED_ENUM(StateCompareResult, Unspecified = 0, Local = 1, Remote = 2)
NAMED_ENUM(StateUploadStatus, Unspecified = 0, Updated = 1, FutureClientVersion = 2, FutureStateVersion = 3,
           ConflictResolvedByLocal = 4, ConflictResolvedByRemote = 5)

}  // namespace Zadodir
