#include "game/cloud/ApiCallRunner.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/meta/events/CloudCalendars.h"
#include "services/StandIn.h"
#include "services/cloud/LocalCloud.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;
using Tarvik::Log;
using Tarvik::LogTag;

// ---- The client --------------------------------------------------------------------------------------

Services::Cloud& BrainCloudWrapperHolder::Instance() {
    if (!Services::Cloud::Exists()) Services::CloudCalendar::Use(&CloudCalendars::Of);
    return Services::Provided<Services::Cloud, Services::LocalCloud>();
}

void BrainCloudWrapperHolder::DestroyInstance() {
    if (Services::Cloud::Exists()) Services::Cloud::Current().Reset();
}

// ---- A request ---------------------------------------------------------------------------------------

std::exception_ptr ApiCall::ParseFailure(const std::string& json, const std::exception& failure) const {
    const BrainCloudParseException unreadable(_className, _methodName, json, failure);
    if (_reportParseException) Log::TraceException(unreadable, true);
    return std::make_exception_ptr(unreadable);
}

std::exception_ptr ApiCall::RequestFailure(int32_t status, int32_t code, const std::string& error) const {
    return ExceptionFactory::Create(_className, _methodName, status, code, error);
}

void ApiCall::TraceSettled(const char* act, Engine::PromiseState state) const {
    const char* name = state == Engine::PromiseState::Resolved ? "Resolved" : "Rejected";
    Log::TraceErrorFormat(LogTag::BrainCloud, "{0}.{1}: trying to {2} non-pending promise (state: {3})",
                          _className, _methodName, act, name);
}

void ApiCall::TellFailure(int32_t status, int32_t code, const std::string& error) {
    Tarvik::EventManager::Fire(BrainCloudRequestError{status, code, error});
}

// ---- Helpers -----------------------------------------------------------------------------------------

Promise<bool> BrainCloudExtensions::TryReconnect() {
    Services::Cloud& client = BrainCloudWrapperHolder::Instance();
    if (client.IsAuthenticated()) return Promise<bool>::Resolved(true);
    Promise<bool> connected;
    const auto fail = [connected](int32_t, int32_t, const std::string& error) {
        Log::TraceErrorFormat(LogTag::BrainCloud, "BrainCloudExtensions.TryReconnect: {0}", error);
        connected.Resolve(false);
    };
    client.Call(
        "BrainCloudWrapper", "Reconnect", {}, [connected](const std::string&) { connected.Resolve(true); },
        fail);
    return connected;
}

static Json ReadIdentities(const std::string& json) {
    try {
        const Json reply = Json::Parse(json);
        const Json* data = reply.Find("data");
        if (const Json* identities = data ? data->Find("identities") : nullptr)
            if (identities->IsObject()) return *identities;
    } catch (const Engine::Error&) {  // an unreadable answer counts as one without identities
    }
    Log::TraceError(LogTag::BrainCloud, "BrainCloudExtensions.GetIdentities: Identities is not found");
    return Json::NewObject();
}

Promise<Json> BrainCloudExtensions::GetIdentities() {
    Promise<Json> identities;
    const auto fail = [identities](int32_t, int32_t, const std::string& error) {
        Log::TraceErrorFormat(LogTag::BrainCloud, "BrainCloudExtensions.GetIdentities: {0}", error);
        identities.Resolve(Json::NewObject());
    };
    const auto ask = [identities, fail](bool isConnected) {
        if (!isConnected) return identities.Resolve(Json::NewObject());
        BrainCloudWrapperHolder::Instance().Call(
            "BrainCloudIdentity", "GetIdentities", {},
            [identities](const std::string& json) { identities.Resolve(ReadIdentities(json)); }, fail);
    };
    TryReconnect().Then(ask);
    return identities;
}

}  // namespace Zadodir
