/*
 * Builds the messages of the two exceptions that describe a failed request. Their constructors are
 * here because they call into the request and response classes, which the header only declares.
 * Both are read while the message is built, and the exception types add no member that refers to
 * them.
 */
#include "framework/bundles/BundleExceptions.h"

#include "engine/core/Text.h"
#include "engine/platform/DownloadCache.h"
#include "framework/web/WebResponse.h"

namespace Tarvik {

static const char* YesNo(bool value) {
    return value ? "True" : "False";
}

// "assetBundle: null" is a constant, because a request that brought a good bundle causes no exception.
static std::string ExtractDetails(const Engine::BundleDownload* request) {
    // With no request to describe, the message ends in "failed (null)".
    if (!request) return "null";
    // The first part ends in a comma and a space, so that the url can follow directly.
    return Engine::Format(
               "isDone: {0}, isNetworkError: {1}, isHttpError: {2}, responseCode: {3}, error: '{4}', ",
               YesNo(request->IsDone()), YesNo(request->IsConnectionError()), YesNo(request->IsHttpError()),
               request->Status(), request->Error()) +
           Engine::Format("url: '{0}', webHandler: [ isDone: {1}, assetBundle: null ]", request->Url(),
                          YesNo(request->IsDone()));
}

BundleRequestException::BundleRequestException(const std::string& baseUrl, const std::string& relativeUrl,
                                               const std::string& bundleName,
                                               const Engine::BundleDownload* request)
    : WrapperException("All requests to '" + relativeUrl + "' (last base url: '" + baseUrl +
                       "') for bundle '" + bundleName + "' failed (" + ExtractDetails(request) + ")") {}

BundlesInfoXmlException::BundlesInfoXmlException(const WebResponse& response)
    : WrapperException("Downloading bundles xml error ('" + response.Url() + "'): " + response.ToString() +
                       ".") {}

}  // namespace Tarvik
