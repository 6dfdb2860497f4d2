// The answer of a web server, or the failure to get one.
#pragma once

#include <memory>
#include <string>

#include "engine/platform/Http.h"

namespace Tarvik {

class WebResponse {
public:
    WebResponse() = default;  // no answer: the status code is -1
    explicit WebResponse(const std::shared_ptr<const Engine::HttpCall>& call)
        : _answer(call, call ? &call->Answer : nullptr) {}

    int StatusCode() const { return _answer ? _answer->Status : -1; }
    bool IsSuccess() const { return (StatusCode() >= 200 && StatusCode() <= 299) || IsNotModified(); }
    bool IsNotModified() const { return StatusCode() == 304; }
    bool IsForbidden() const { return StatusCode() == 403; }
    bool IsNotFound() const { return StatusCode() == 404; }
    // Also true when no whole answer came for another reason, such as a missing network.
    bool IsTimeOut() const { return _answer && _answer->ConnectionError; }

    const std::string& Url() const { return _answer ? _answer->Url : Nothing(); }
    const std::string& Data() const { return _answer ? _answer->Body : Nothing(); }
    std::shared_ptr<const std::string> SharedData() const { return {_answer, &Data()}; }
    const std::string& DataAsText() const { return Data(); }
    const std::string& Error() const { return _answer ? _answer->Error : Nothing(); }
    std::string ETag() const { return _answer ? std::string(_answer->Header("ETag").value_or("")) : ""; }
    std::string ToString() const;

private:
    static const std::string& Nothing() {
        static const std::string nothing;
        return nothing;
    }

    std::shared_ptr<const Engine::HttpAnswer> _answer;
};

}  // namespace Tarvik
