// The exceptions with which requests and logins to the cloud fail.
#pragma once

#include "framework/utils/WrapperException.h"

namespace Zadodir {

struct BrainCloudException : Tarvik::WrapperException {
    BrainCloudException(const std::string& className, const std::string& methodName, int32_t status,
                        int32_t code, const std::string& error);

    std::string Service;
    int32_t Status = 0, Code = 0;
    std::string Error;

protected:
    using WrapperException::WrapperException;
};

struct SessionExpiredException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};
struct NoSessionException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};
struct EntityVersionMismatchException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};
struct PlayerSessionLoggedOutException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};
struct NetworkErrorTimeoutException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};
struct ClientDisabledException final : BrainCloudException {
    using BrainCloudException::BrainCloudException;
};

// The answer can't be read as the expected record. The message leaves out the answer's text, which may
// contain secrets.
struct BrainCloudParseException final : BrainCloudException {
    BrainCloudParseException(const std::string& className, const std::string& methodName,
                             const std::string& json, const std::exception& failure);

    std::string Json;
};

struct NetworkNotAvailableException final : Tarvik::WrapperException {
    NetworkNotAvailableException() : WrapperException("The network is not available") {}
};
struct NotConnectedException final : Tarvik::WrapperException {
    NotConnectedException() : WrapperException("Player is not connected") {}
};
struct NotLoggedInException final : Tarvik::WrapperException {
    NotLoggedInException() : WrapperException("Player is not logged in") {}
};

// The user id or the token of an account is missing.
struct NoCredentialsException final : Tarvik::WrapperException {
    using WrapperException::WrapperException;
};
struct OperationCancelledException final : Tarvik::WrapperException {
    using WrapperException::WrapperException;
};
struct InvalidOperationException final : Tarvik::WrapperException {
    using WrapperException::WrapperException;
};

// The game's own reason codes, in addition to those of the cloud.
struct CustomReasonCodes {
    static constexpr int32_t EmptyNameFound = 700011, FeatureDisabled = 900001;
};

struct ExceptionFactory {
    // The exception's class depends on `code`.
    static std::exception_ptr Create(const std::string& className, const std::string& methodName,
                                     int32_t status, int32_t code, const std::string& error);
};

}  // namespace Zadodir
