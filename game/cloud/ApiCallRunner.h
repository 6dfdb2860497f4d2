// Sends requests to the cloud and returns promises: an answer is read into a record, and a failure becomes an
// exception. An operation takes one call, with the names and arguments that
// services/cloud/Cloud.cpp lists:
//
//     Promise<LeaderboardVersions> GetVersions(const std::string& id) {
//         return _api.CallForData<LeaderboardVersions>("BrainCloudSocialLeaderboard", "GetGlobalLeaderboardVersions",
//                                                      {{"leaderboardId", id}});
//     }
//     Promise<> Rename(const std::string& name) {
//         return _api.Call("BrainCloudPlayerState", "UpdateName", {{"name", name}});
//     }
#pragma once

#include "engine/time/Promise.h"
#include "engine/time/Task.h"
#include "framework/app/EngineContext.h"
#include "framework/utils/JsonSerializer.h"
#include "game/cloud/CloudExceptions.h"
#include "game/cloud/CloudReplies.h"
#include "services/cloud/Cloud.h"

namespace Zadodir {

// The client of the cloud: the platform's, or a stand-in.
struct BrainCloudWrapperHolder {
    static Services::Cloud& Instance();
    static void DestroyInstance();  // ends the session; requests that are still running get no answer
};

// Fired with the error code of a failed request.
struct BrainCloudRequestError {
    int32_t Status;
    int32_t Code;
    std::string Error;
};

// A request's names, for errors and logs.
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
        if (!TryResolve(json)) TraceSettled("resolve", _promise.State());
    }
    // The `Try…` methods return false if the promise was settled before.
    bool TryResolve(const std::string& json) const {
        if (!_promise.IsPending()) return false;
        ParseResponse(json);
        return true;
    }
    void ParseResponse(const std::string& json) const {
        std::optional<T> answer;
        try {
            answer = Parse(json);
        } catch (const std::exception& failure) {
            return _promise.Reject(ParseFailure(json, failure));
        }
        _promise.Resolve(std::move(*answer));
    }
    // For callers that have read the answer themselves.
    void ResolveSkipDirectParsing(T container) const { _promise.Resolve(std::move(container)); }

    void Reject(int32_t status, int32_t code, const std::string& error) const {
        if (!TryReject(status, code, error)) TraceSettled("reject", _promise.State());
        TellFailure(status, code, error);
    }
    bool TryReject(int32_t status, int32_t code, const std::string& error) const {
        if (!_promise.IsPending()) return false;
        _promise.Reject(RequestFailure(status, code, error));
        return true;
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
            return _serializer->ToObject<T>(json, false);
    }

    const Tarvik::IJsonSerializer* _serializer;
    Engine::Promise<T> _promise;
};

class ApiCallRunner final {
public:
    using Arguments = Services::Cloud::Arguments;

    explicit ApiCallRunner(const Tarvik::IJsonSerializer& serializer) : _serializer(serializer) {}

    // The promise resolves with the whole answer.
    template <class T>
    void Call(const Engine::Promise<T>& promise, const std::string& service, const std::string& operation,
              const Arguments& arguments = {}, bool reportParseException = true) const {
        Call(promise, service, operation, Sending<T>(service, operation, arguments), reportParseException);
    }
    template <class T>
    Engine::Promise<T> Call(const std::string& service, const std::string& operation,
                            const Arguments& arguments = {}, bool reportParseException = true) const {
        Engine::Promise<T> promise;
        Call(promise, service, operation, arguments, reportParseException);
        return promise;
    }
    // The promise resolves with the "data" of the answer.
    template <class T>
    Engine::Promise<T> CallForData(const std::string& service, const std::string& operation,
                                   const Arguments& arguments = {}) const {
        return Call<DataResponse<T>>(service, operation, arguments).Then([](const DataResponse<T>& answer) {
            return answer.data;
        });
    }
    Engine::Promise<> Call(const std::string& service, const std::string& operation,
                           const Arguments& arguments = {}) const {
        return Call<Engine::Json>(service, operation, arguments).Then([](const Engine::Json&) {});
    }

    // `init` must send the request. `className` and `methodName` are only for errors and logs.
    template <class T, std::invocable<const ApiCallHelper<T>&> Init>
    void Call(const Engine::Promise<T>& promise, const std::string& className, const std::string& methodName,
              const Init& init, bool reportParseException = true) const {
        init(ApiCallHelper<T>(_serializer, {className, methodName, reportParseException}, promise));
    }
    template <class T, std::invocable<const ApiCallHelper<T>&> Init>
    Engine::Promise<T> Call(const std::string& className, const std::string& methodName, const Init& init,
                            bool reportParseException = true) const {
        Engine::Promise<T> promise;
        Call(promise, className, methodName, init, reportParseException);
        return promise;
    }

private:
    template <class T>
    static auto Sending(const std::string& service, const std::string& operation,
                        const Arguments& arguments) {
        return [&](const ApiCallHelper<T>& call) {
            BrainCloudWrapperHolder::Instance().Call(service, operation, arguments, call.Success(),
                                                     call.Failure());
        };
    }

    const Tarvik::IJsonSerializer& _serializer;  // must outlive all requests, because their answers use it
};

// Rejects `answer` with a timeout, unless it is settled within `seconds`.
template <class T>
void EndInTime(const Engine::Promise<T>& answer, float seconds, const std::string& service,
               const std::string& operation) {
    const NetworkErrorTimeoutException silence(service, operation, 0, Services::CloudReason::NetworkTimeout,
                                               "no answer");
    Engine::Tasks::Current().CallAfter(
        &Tarvik::EngineContext::Instance(), seconds, [answer, silence] { answer.Reject(silence); },
        Engine::TimeKind::Real);
}
template <class T>
Engine::Promise<T> AnsweredInTime(const Engine::Promise<T>& request, float seconds,
                                  const std::string& service, const std::string& operation) {
    const Engine::Promise<T> answer;
    request.PassTo(answer);
    EndInTime(answer, seconds, service, operation);
    return answer;
}

struct BrainCloudExtensions {
    // Resolves with whether there is a session, after trying to open one if needed.
    static Engine::Promise<bool> TryReconnect();
    // The player's ids in other services, such as {"Facebook": "..."}. Empty if they can't be loaded.
    static Engine::Promise<Engine::Json> GetIdentities();
};

}  // namespace Zadodir
