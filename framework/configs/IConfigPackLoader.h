// Downloads config packs for ConfigsLoader.
#pragma once

#include "engine/time/Promise.h"
#include "framework/configs/ConfigsPackProcessTask.h"

namespace Tarvik {

class IConfigPackLoader {
public:
    virtual ~IConfigPackLoader() = default;

    // Reports to `task` how the download ended, and then resolves. A rejected promise counts as a failed
    // download, too. `isCurrent`: the last download succeeded, so an unchanged pack need not be sent again.
    virtual Engine::Promise<> DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task,
                                                  bool isCurrent) = 0;
};

}  // namespace Tarvik
