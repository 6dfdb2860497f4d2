// Downloads config packs for ConfigsLoader.
#pragma once

#include "engine/time/Promise.h"
#include "framework/configs/ConfigsPackProcessTask.h"

namespace Tarvik {

class IConfigPackLoader {
public:
    virtual ~IConfigPackLoader() = default;

    // Reports to the task how the download ended, and then resolves; a rejection means that it has failed.
    // `isCurrent`: the last download succeeded, so an unchanged pack need not be sent again.
    virtual Engine::Promise<> DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task,
                                                  bool isCurrent) = 0;
};

}  // namespace Tarvik
