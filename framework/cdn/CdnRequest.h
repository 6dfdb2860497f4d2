// Fetches a file from the first server that has it.
#pragma once

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "framework/cdn/CdnUtility.h"
#include "framework/web/WebResponse.h"

namespace Tarvik {

class CdnRequest : public Engine::Referable {
public:
    explicit CdnRequest(ICdnUtility& cdnUtility) : _cdnUtility(cdnUtility) {}

    // Resolves with the last answer even when no server had the file. An optional one may be missing quietly.
    Engine::Promise<WebResponse> Get(const std::string& relativeUrl, bool isOptional);

private:
    void Send(Engine::Promise<WebResponse> promise, int baseCdnIndex, std::string relativeUrl,
              bool isOptional);

    ICdnUtility& _cdnUtility;
};

}  // namespace Tarvik
