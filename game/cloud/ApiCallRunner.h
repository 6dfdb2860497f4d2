// Requests to the cloud as promises: what comes back becomes a record, and what fails an exception.
//
//     _api.Call<Json>("BrainCloudCustomEntity", "GetEntityPage", [=](const ApiCallHelper<Json>& call) {
//         BrainCloudWrapperHolder::Instance().GetEntityPage(type, context, call.Success(), call.Failure());
//     });
#pragma once

#include "engine/time/Promise.h"
#include "framework/utils/JsonSerializer.h"
#include "framework/utils/WrapperException.h"
#include "services/cloud/Cloud.h"

namespace Zadodir {

// Whoever offers the cloud, and the local one where nobody does.
struct BrainCloudWrapperHolder {
    static Services::Cloud& Instance();
};

// Any request has failed. Everybody can hear of it.
struct BrainCloudRequestError {
    int32_t Status;
    int32_t Code;
    std::string Error;
};

struct BrainCloudException : Tarvik::WrapperException {
    BrainCloudException(const std::string& className, const std::string& methodName, int32_t status,
                        int32_t code, const std::string& error);

    std::string Service;
    int32_t Status = 0, Code = 0;
    std::string Error;

protected:
    using WrapperException::WrapperException;
};

// The answer is no such record.
struct BrainCloudParseException final : BrainCloudException {
    BrainCloudParseException(const std::string& className, const std::string& methodName,
                             const std::string& json, const std::exception& failure);

    std::string Json;
};

// What one request does when its answer comes. Only the first answer counts.
class ApiCall {
public:
    ApiCall(std::string className, std::string methodName, bool reportParseException)
        : _className(std::move(className)),
          _methodName(std::move(methodName)),
          _reportParseException(reportParseException) {}

protected:
    std::exception_ptr ParseFailure(const std::string& json, const std::exception& failure) const;
    std::exception_ptr RequestFailure(int32_t status, int32_t code, const std::string& error) const;
    void TraceSettled(const char* act, Engine::PromiseState state) const;
    static void TellFailure(int32_t status, int32_t code, const std::string& error);

private:
    std::string _className, _methodName;
    bool _reportParseException;
};

template <class T>
class ApiCallHelper final : public ApiCall {
public:
    ApiCallHelper(const Tarvik::IJsonSerializer& serializer, ApiCall call, Engine::Promise<T> promise)
        : ApiCall(std::move(call)), _serializer(&serializer), _promise(std::move(promise)) {}

    void Resolve(const std::string& json) const {
        if (!_promise.IsPending()) return TraceSettled("resolve", _promise.State());
        std::optional<T> answer;
        try {
            answer = Parse(json);
        } catch (const std::exception& failure) {
            return _promise.Reject(ParseFailure(json, failure));
        }
        _promise.Resolve(std::move(*answer));
    }
    void Reject(int32_t status, int32_t code, const std::string& error) const {
        if (_promise.IsPending())
            _promise.Reject(RequestFailure(status, code, error));
        else
            TraceSettled("reject", _promise.State());
        TellFailure(status, code, error);
    }
    Services::Cloud::Success Success() const {
        return [self = *this](const std::string& json) { self.Resolve(json); };
    }
    Services::Cloud::Failure Failure() const {
        return [self = *this](int32_t status, int32_t code, const std::string& error) {
            self.Reject(status, code, error);
        };
    }

private:
    T Parse(const std::string& json) const {
        if constexpr (std::is_same_v<T, Engine::Json>)
            return Engine::Json::Parse(json);
        else
            return _serializer->ToObject<T>(json, true);
    }

    const Tarvik::IJsonSerializer* _serializer;
    Engine::Promise<T> _promise;
};

class ApiCallRunner final {
public:
    explicit ApiCallRunner(const Tarvik::IJsonSerializer& serializer) : _serializer(serializer) {}

    // `init` starts the request.
    template <class T, class Init>
    Engine::Promise<T> Call(const std::string& className, const std::string& methodName, const Init& init,
                            bool reportParseException = true) const {
        Engine::Promise<T> promise;
        init(ApiCallHelper<T>(_serializer, {className, methodName, reportParseException}, promise));
        return promise;
    }

private:
    const Tarvik::IJsonSerializer& _serializer;  // lives as long as the game
};

}  // namespace Zadodir
