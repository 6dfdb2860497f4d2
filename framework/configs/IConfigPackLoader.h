// Where config packs are fetched from.
#pragma once

#include "engine/time/Promise.h"
#include "framework/configs/ConfigsPackProcessTask.h"

namespace Tarvik {

class IConfigPackLoader {
public:
    virtual ~IConfigPackLoader() = default;

    // Tells the task how the download ended, and then resolves. When it is rejected the download has failed.
    // Current: the copy on this device is the newest that was fetched, and it is good.
    virtual Engine::Promise<> DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task,
                                                  bool isCurrent) = 0;
};

}  // namespace Tarvik
