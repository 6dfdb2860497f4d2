#include "framework/cdn/CdnRequest.h"

#include "framework/logger/Log.h"

namespace Tarvik {

using Engine::Promise;

struct CdnRequest::Order {
    std::string RelativeUrl;
    bool IsOptional;
    WebRequestManager::Init RequestInit;
    std::vector<std::string> CdnOverride;
    Promise<WebResponse> Answer;
};

Promise<WebResponse> CdnRequest::Get(const std::string& relativeUrl, bool isOptional,
                                     WebRequestManager::Init requestInit,
                                     std::vector<std::string> cdnOverride) {
    auto order = std::make_shared<const Order>(
        Order{relativeUrl, isOptional, std::move(requestInit), std::move(cdnOverride), {}});
    if (GetRelativeCdn(*order, 0).empty())
        order->Answer.Reject(Engine::Error("Invalid baseCdnIndex"));
    else
        Send(order, 0);
    return order->Answer;
}

std::string CdnRequest::GetRelativeCdn(const Order& order, int baseCdnIndex) const {
    return order.CdnOverride.empty() ? _cdnUtility.GetBaseCdn(baseCdnIndex)
                                     : ICdnUtility::GetCustomCdn(baseCdnIndex, order.CdnOverride);
}

void CdnRequest::Send(const std::shared_ptr<const Order>& order, int baseCdnIndex) {
    std::string url = _cdnUtility.GetUrlFromCache(GetRelativeCdn(*order, baseCdnIndex), order->RelativeUrl);
    auto judge = [this, order, baseCdnIndex](const WebResponse& response) {
        try {
            OnSendFinished(order, baseCdnIndex, response);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
            order->Answer.Resolve(WebResponse());
        }
    };
    _requestManager.Get(url, {this, judge}, [&](WebRequestSettings& settings) {
        settings.LargestAnswer = LargestFile;
        if (order->RequestInit) order->RequestInit(settings);
    });
}

void CdnRequest::OnSendFinished(const std::shared_ptr<const Order>& order, int baseCdnIndex,
                                const WebResponse& response) {
    if (!response.IsSuccess() && !GetRelativeCdn(*order, baseCdnIndex + 1).empty())
        return Send(order, baseCdnIndex + 1);
    bool mayFail = order->IsOptional && (response.IsNotFound() || response.IsForbidden());
    if (!response.IsSuccess() && !mayFail)
        Log::TraceErrorFormat(LogTag::Cdn, "OnSendFailed: All requests to '{0}' failed (statusCode: {1})",
                              order->RelativeUrl, response.StatusCode());
    order->Answer.Resolve(response);
}

}  // namespace Tarvik
