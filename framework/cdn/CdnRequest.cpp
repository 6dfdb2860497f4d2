#include "framework/cdn/CdnRequest.h"

#include "framework/logger/Log.h"

namespace Tarvik {

using Engine::Promise;

Promise<WebResponse> CdnRequest::Get(const std::string& relativeUrl, bool isOptional) {
    Promise<WebResponse> promise;
    if (_cdnUtility.GetBaseCdn(0).empty())
        promise.Reject(Engine::Error("Invalid baseCdnIndex"));
    else
        Send(promise, 0, relativeUrl, isOptional);
    return promise;
}

void CdnRequest::Send(Promise<WebResponse> promise, int baseCdnIndex, std::string relativeUrl,
                      bool isOptional) {
    auto judge = [=, this](const Engine::HttpAnswer& answer) {
        WebResponse response(answer);
        if (!response.IsSuccess() && !_cdnUtility.GetBaseCdn(baseCdnIndex + 1).empty())
            return Send(promise, baseCdnIndex + 1, relativeUrl, isOptional);
        bool mayFail = isOptional && (response.IsNotFound() || response.IsForbidden());
        if (!response.IsSuccess() && !mayFail)
            Log::TraceErrorFormat(LogTag::Cdn, "OnSendFailed: All requests to '{0}' failed (statusCode: {1})",
                                  relativeUrl, response.StatusCode());
        promise.Resolve(response);
    };
    std::string url = _cdnUtility.GetUrlFromCache(_cdnUtility.GetBaseCdn(baseCdnIndex), relativeUrl);
    Engine::HttpClient::Current().Send({.Url = url}, {this, judge});
}

}  // namespace Tarvik
