// Requests to web servers. They are sent and answered on the main thread without blocking it.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"

namespace Engine {

enum class HttpMethod { Get, Post, Put };

struct HttpPair {
    std::string Name;
    std::string Value;
};

struct HttpRequest {
    std::string Url;
    HttpMethod Method = HttpMethod::Get;
    std::vector<HttpPair> Headers;  // a header that IsHeaderAllowed refuses is logged and left out
    std::string Body;               // sent as it is, with any method
    float Timeout = 0;              // seconds for the whole request; 0 is no limit
    // Seconds without any byte moving until the request fails; 0 is no limit.
    float StallLimit = 0;
    uint64_t LargestAnswer = SmallAnswer;  // in bytes; a longer answer fails

    static constexpr uint64_t SmallAnswer = 4 << 20;  // downloads of large files allow more
};

struct HttpAnswer {
    int Status = -1;  // -1 when no whole answer came
    std::string Body;
    std::vector<HttpPair> Headers;
    std::string Url;
    std::string Error;
    // No whole answer came: no network, time-out, aborted, too long and the like.
    bool ConnectionError = false;
    bool HttpError = false;  // the server answered with 400 or above

    std::optional<std::string_view> Header(std::string_view name) const;  // ignores letter case
};

// One request. It goes on even when nobody holds the HttpCall any more.
struct HttpCall {
    HttpRequest Request;
    HttpAnswer Answer;  // complete once IsDone is true
    Callback<const HttpAnswer&> OnAnswer;
    bool IsDone = false;
    bool IsAborted = false;
    uint64_t BytesReceived = 0;
    uint64_t BytesExpected = 0;  // 0 while the size is unknown

    void Abort() { IsAborted = true; }  // an open request fails in the next Pump
    float Progress() const;
};

class HttpClient : public Service<HttpClient> {
public:
    virtual ~HttpClient() = default;

    // A failure, too, is told by the answer, which comes in a later Pump.
    virtual std::shared_ptr<HttpCall> Send(HttpRequest request,
                                           Callback<const HttpAnswer&> onAnswer = {}) = 0;
    virtual void Pump() = 0;  // delivers answers; called once a frame
    virtual void GoOn() {}    // continues transfers while no frames run; Pump delivers the answers later
    virtual bool Busy() const = 0;

protected:
    static void Finish(HttpCall& call);  // sets IsDone and calls OnAnswer
};

class CurlHttpClient : public HttpClient {
public:
    CurlHttpClient();
    ~CurlHttpClient() override;

    std::shared_ptr<HttpCall> Send(HttpRequest request, Callback<const HttpAnswer&> onAnswer = {}) override;
    void Pump() override;
    void GoOn() override;
    bool Busy() const override;

private:
    struct Transfer;

    void* _multi = nullptr;
    std::vector<std::unique_ptr<Transfer>> _transfers;
};

// False for a name or value that would break the request, and for headers that only the client may write,
// such as Host.
bool IsHeaderAllowed(std::string_view name, std::string_view value);

bool IsWebAddress(std::string_view address);  // http or https

std::string UrlEncode(std::string_view text);
std::string UrlDecode(std::string_view text);
std::string EncodeForm(std::span<const HttpPair> fields);  // "a=1&b=two+words"

}  // namespace Engine
