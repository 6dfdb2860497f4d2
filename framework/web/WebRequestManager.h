// Sends requests to web servers and hands their answers over.
//
//     WebRequestManager& requests = BrothwickContext::Instance().RequestManager();
//     requests.Post(url, {this, &Support::OnAnswered}, [&](WebRequestSettings& settings) {
//         settings.SetJsonBody(report).AddBearerAuthorization(token);
//     });
#pragma once

#include <span>

#include "engine/core/Callback.h"
#include "framework/web/WebResponse.h"

namespace Tarvik {

struct WebRequestSettings {
    std::vector<Engine::HttpPair> Headers;
    std::string Body;
    uint64_t LargestAnswer = Engine::HttpRequest::SmallAnswer;  // in bytes
    // In whole seconds, for the whole request. 0 means SmallLimit, or no limit when `LargestAnswer` is above
    // SmallAnswer.
    float Timeout = 0;

    // Throws when the header is there already.
    WebRequestSettings& AddHeader(std::string name, std::string value);
    WebRequestSettings& AddBearerAuthorization(const std::string& token) {
        return AddHeader("Authorization", "Bearer " + token);
    }
    WebRequestSettings& AddIfNoneMatch(std::string etag) {
        return AddHeader("If-None-Match", std::move(etag));
    }
    WebRequestSettings& SetJsonBody(std::string json);
    WebRequestSettings& SetFormBody(std::span<const Engine::HttpPair> form);
};

class WebRequestManager : public Engine::Referable {
public:
    static constexpr float StallLimit = 30;   // seconds without any byte until a request fails
    static constexpr float SmallLimit = 120;  // in seconds; see `Timeout`

    using Handler = Engine::Callback<const WebResponse&>;
    using Init = std::function<void(WebRequestSettings& settings)>;

    // The handler is also called when the request has failed.
    void Get(const std::string& url, Handler responseHandler, const Init& init = {}) {
        Send(url, Engine::HttpMethod::Get, std::move(responseHandler), init);
    }
    void Post(const std::string& url, Handler responseHandler, const Init& init = {}) {
        Send(url, Engine::HttpMethod::Post, std::move(responseHandler), init);
    }
    void Send(const std::string& url, Engine::HttpMethod method, Handler responseHandler,
              const Init& init = {});
};

}  // namespace Tarvik
