// Fetches a file from the first server that has it.
#pragma once

#include "engine/time/Promise.h"
#include "framework/cdn/CdnUtility.h"
#include "framework/web/WebRequestManager.h"

namespace Tarvik {

class CdnRequest : public Engine::Referable {
public:
    static constexpr uint64_t LargestFile = 64 << 20;

    CdnRequest(ICdnUtility& cdnUtility, WebRequestManager& requestManager)
        : _cdnUtility(cdnUtility), _requestManager(requestManager) {}

    // If no server has the file, the promise resolves with the last answer. A missing optional file isn't
    // logged as an error. `cdnOverride` replaces the usual servers.
    Engine::Promise<WebResponse> Get(const std::string& relativeUrl, bool isOptional,
                                     WebRequestManager::Init requestInit = {},
                                     std::vector<std::string> cdnOverride = {});

private:
    struct Order;
    void Send(const std::shared_ptr<const Order>& order, int baseCdnIndex);
    void OnSendFinished(const std::shared_ptr<const Order>& order, int baseCdnIndex,
                        const WebResponse& response);
    std::string GetRelativeCdn(const Order& order, int baseCdnIndex) const;

    ICdnUtility& _cdnUtility;
    WebRequestManager& _requestManager;
};

}  // namespace Tarvik
