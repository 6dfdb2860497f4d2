// How far a config pack has come on its way from the server into the game.
#pragma once

#include "engine/data/Enum.h"

namespace Tarvik {

NAMED_ENUM(ConfigsPackProcessStatus, Downloading = 0, DownloadFailed = 1, ArchiveReady = 2, UnpackFailed = 3,
           Parsing = 4, ParsingFailed = 5, PrepareForProcessing = 6, Processing = 7, ProcessingFailed = 8,
           Loading = 9, LoadingFailed = 10, PrepareForFinish = 11, Finished = 12)

}  // namespace Tarvik
