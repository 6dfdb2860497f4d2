#include "game/cloud/ApiCallRunner.h"

#include "engine/core/Text.h"
#include "framework/app/SingleInstance.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "services/cloud/LocalCloud.h"

namespace Zadodir {

using Tarvik::Log;
using Tarvik::LogTag;

Services::Cloud& BrainCloudWrapperHolder::Instance() {
    if (Services::Cloud::Exists()) return Services::Cloud::Current();
    return Tarvik::SingleInstance<Services::LocalCloud>::Instance();
}

BrainCloudException::BrainCloudException(const std::string& className, const std::string& methodName,
                                         int32_t status, int32_t code, const std::string& error)
    : WrapperException(Engine::Format("BrainCloud: {0}.{1}: status: {2}, code: {3}, error: '{4}'", className,
                                      methodName, status, code, error)),
      Service(className),
      Status(status),
      Code(code),
      Error(error) {}

BrainCloudParseException::BrainCloudParseException(const std::string& className,
                                                   const std::string& methodName, const std::string& json,
                                                   const std::exception& failure)
    : BrainCloudException(Engine::Format("BrainCloud: {0}.{1}: exception: {2}, json: {3}", className,
                                         methodName, failure.what(), json),
                          std::current_exception()),
      Json(json) {
    Service = className;
    Error = failure.what();
}

std::exception_ptr ApiCall::ParseFailure(const std::string& json, const std::exception& failure) const {
    const BrainCloudParseException unreadable(_className, _methodName, json, failure);
    if (_reportParseException) Log::TraceException(unreadable, true);
    return std::make_exception_ptr(unreadable);
}

std::exception_ptr ApiCall::RequestFailure(int32_t status, int32_t code, const std::string& error) const {
    return std::make_exception_ptr(BrainCloudException(_className, _methodName, status, code, error));
}

void ApiCall::TraceSettled(const char* act, Engine::PromiseState state) const {
    const char* name = state == Engine::PromiseState::Resolved ? "Resolved" : "Rejected";
    Log::TraceErrorFormat(LogTag::BrainCloud, "{0}.{1}: trying to {2} non-pending promise (state: {3})",
                          _className, _methodName, act, name);
}

void ApiCall::TellFailure(int32_t status, int32_t code, const std::string& error) {
    Tarvik::EventManager::Fire(BrainCloudRequestError{status, code, error});
}

}  // namespace Zadodir
