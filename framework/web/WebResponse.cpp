/*
 * Puts a response into one line of text, where a response without an answer shows status -1 and
 * empty texts.
 */
#include "framework/web/WebResponse.h"

#include "engine/core/Text.h"

namespace Tarvik {

std::string WebResponse::ToString() const {
    return Engine::Format(
        "Mode: '{0}', Url: '{1}', IsSuccess: {2}, IsTimeOut: {3}, StatusCode: {4}, Error: '{5}'",
        _answer ? "EngineWebRequest" : "", Url(), IsSuccess() ? "True" : "False",
        IsTimeOut() ? "True" : "False", StatusCode(), Error());
}

}  // namespace Tarvik
