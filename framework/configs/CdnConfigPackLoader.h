// Fetches config packs as zip archives from the game's web servers.
#pragma once

#include "framework/cdn/CdnRequest.h"
#include "framework/configs/IConfigPackLoader.h"

namespace Tarvik {

class CdnConfigPackLoader final : public IConfigPackLoader, public Engine::Referable {
public:
    CdnConfigPackLoader(const ConfigsSettings& settings, CdnRequest& cdnRequest)
        : _settings(settings), _cdnRequest(cdnRequest) {}

    Engine::Promise<> DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task,
                                          bool isCurrent) override;

private:
    void OnDownloadFinished(ConfigsPackProcessTask& task, const std::string& relativeUrl, bool isCurrent,
                            const WebResponse& response);

    const ConfigsSettings& _settings;
    CdnRequest& _cdnRequest;
    std::map<std::string, std::string> _availableETags;  // by the file's path on the server
};

}  // namespace Tarvik
