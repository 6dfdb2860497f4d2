/*
 * Collects the settings of a request, turns them into an `HttpRequest` and passes the answer to
 * the caller's handler. `Send` lets the caller's `init` fill the settings first, then drops
 * headers that aren't allowed, settles the time limit and starts the call. The answer comes back
 * through a callback that wraps it in a `WebResponse`.
 */
#include "framework/web/WebRequestManager.h"

#include "framework/logger/Log.h"

namespace Tarvik {

using Engine::HttpPair;

WebRequestSettings& WebRequestSettings::AddHeader(std::string name, std::string value) {
    for (const HttpPair& header : Headers)
        if (header.Name == name) throw Engine::Error("The header \"" + name + "\" is there already");
    Headers.push_back({std::move(name), std::move(value)});
    return *this;
}

// Both body setters add "Content-Type", and `AddHeader` refuses a second one. So a request can
// take one body from them, once; a further call throws, with `Body` already replaced.
WebRequestSettings& WebRequestSettings::SetJsonBody(std::string json) {
    Body = std::move(json);
    return AddHeader("Content-Type", "application/json");
}

WebRequestSettings& WebRequestSettings::SetFormBody(std::span<const HttpPair> form) {
    Body = Engine::EncodeForm(form);
    return AddHeader("Content-Type", "application/x-www-form-urlencoded");
}

// A refused header is logged and left out, and the request still goes out without it.
static std::vector<HttpPair> AllowedOf(std::vector<HttpPair> headers) {
    std::erase_if(headers, [](const HttpPair& header) {
        if (Engine::IsHeaderAllowed(header.Name, header.Value)) return false;
        // The header's value may be a credential, and logs get passed on.
        Log::TraceErrorFormat(LogTag::Web, "Failed to set header: '{0}' => '{1}'", header.Name, "***");
        return true;
    });
    return headers;
}

void WebRequestManager::Send(const std::string& url, Engine::HttpMethod method, Handler responseHandler,
                             const Init& init) {
    WebRequestSettings settings;
    // Runs before `Send` returns, so `init` may capture the caller's local variables by reference.
    if (init) init(settings);
    // Fractions are cut before the check for 0: 2.9 becomes 2, but 0.5 becomes 0 and so gets the
    // 120 seconds of `SmallLimit` when only a small answer is allowed.
    float timeout = std::floor(settings.Timeout);
    if (timeout <= 0 && settings.LargestAnswer <= Engine::HttpRequest::SmallAnswer) timeout = SmallLimit;
    Engine::HttpRequest request{.Url = url,
                                .Method = method,
                                .Headers = AllowedOf(std::move(settings.Headers)),
                                .Body = std::move(settings.Body),
                                .Timeout = timeout,
                                .StallLimit = StallLimit,
                                .LargestAnswer = settings.LargestAnswer};
    std::shared_ptr<Engine::HttpCall> call = Engine::HttpClient::Current().Send(std::move(request));
    // The `WebResponse` shares the answer that `call` owns. The `HttpAnswer` that the lambda gets would have
    // to be copied.
    std::weak_ptr<Engine::HttpCall> finished = call;
    // The call holds this lambda in `OnAnswer`. A `shared_ptr` in the capture would make the call
    // own itself and never be freed. Should the call be gone, `lock` gives null and the handler
    // gets a response with status -1.
    auto answer = [finished, responseHandler](const Engine::HttpAnswer&) {
        // Keeps a `std::exception` from the caller's handler out of the code that delivers
        // answers.
        try {
            responseHandler(WebResponse(finished.lock()));
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
    };
    // Set only after the client's `Send` has returned, so this relies on the answer not being
    // delivered within that call.
    call->OnAnswer = {this, answer};
}

}  // namespace Tarvik
