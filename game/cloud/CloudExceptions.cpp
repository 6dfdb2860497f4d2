#include "game/cloud/CloudExceptions.h"

#include "engine/core/Text.h"
#include "services/cloud/Cloud.h"

namespace Zadodir {

using Services::CloudReason;

BrainCloudException::BrainCloudException(const std::string& className, const std::string& methodName,
                                         int32_t status, int32_t code, const std::string& error)
    : WrapperException(Engine::Format("BrainCloud: {0}.{1}: status: {2}, code: {3}, error: '{4}'", className,
                                      methodName, status, code, error)),
      Service(className),
      Status(status),
      Code(code),
      Error(error) {}

// Cuts a parser's message off before it quotes the cloud's answer.
static std::string WithoutQuotes(const std::string& problem) {
    return problem.substr(0, std::min(problem.find("; last read"), problem.find(" can't be ")));
}

BrainCloudParseException::BrainCloudParseException(const std::string& className,
                                                   const std::string& methodName, const std::string& json,
                                                   const std::exception& failure)
    : BrainCloudException(Engine::Format("BrainCloud: {0}.{1}: the answer can't be read: {2}", className,
                                         methodName, WithoutQuotes(failure.what()))),
      Json(json) {
    Service = className;
    Error = failure.what();
}

template <class E>
static std::exception_ptr Make(const std::string& className, const std::string& methodName, int32_t status,
                               int32_t code, const std::string& error) {
    return std::make_exception_ptr(E(className, methodName, status, code, error));
}

std::exception_ptr ExceptionFactory::Create(const std::string& className, const std::string& methodName,
                                            int32_t status, int32_t code, const std::string& error) {
    static constexpr std::pair<int32_t, decltype(&Make<BrainCloudException>)> Classes[] = {
        {CloudReason::SessionExpired, &Make<SessionExpiredException>},
        {CloudReason::NoSession, &Make<NoSessionException>},
        {CloudReason::EntityVersionMismatch, &Make<EntityVersionMismatchException>},
        {CloudReason::SessionLoggedOut, &Make<PlayerSessionLoggedOutException>},
        {CloudReason::NetworkTimeout, &Make<NetworkErrorTimeoutException>},
        {CloudReason::ClientDisabled, &Make<ClientDisabledException>},
    };
    const auto known =
        std::ranges::find(Classes, code, &std::pair<int32_t, decltype(&Make<BrainCloudException>)>::first);
    const auto make = known == std::end(Classes) ? &Make<BrainCloudException> : known->second;
    return make(className, methodName, status, code, error);
}

}  // namespace Zadodir
