// Interface of the cloud, which keeps accounts, saved records and boards. A request names a service and an
// operation:
//
//     Cloud::Current().Call("BrainCloudFriend", "AddFriends", {{"profileIds", ids}}, onSuccess, onFailure);
//
// ApiCallRunner in game/cloud/ returns the answers as promises. Cloud.cpp lists all operations with their
// arguments. A new operation also needs a function in services/cloud/local/, and a row in the table at the
// end of that function's file.
//
// Call it on the main thread only. An answer comes after the call has returned; it may be late, come twice,
// or never.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Service.h"
#include "engine/platform/Json.h"

namespace Services {

struct CloudReason {
    enum : int32_t {
        DuplicateIdentityType = 40211,  // this player already has an identity of that kind
        MergeProfiles = 40212,          // the identity belongs to another player
        SessionExpired = 40303,
        NoSession = 40304,
        EntityVersionMismatch = 40344,
        SessionLoggedOut = 40356,
        TournamentNotAssociated = 40496,
        NotInDivision = 40499,
        EntityMissing = 40675,
        NetworkTimeout = 90001,
        ClientDisabled = 90200,
        FacebookError = 500010,
        IdentityRefused = 700012,  // nobody has this identity, or its key or token is wrong
        Refused = 700013,          // the stand-in refuses the request for another reason
    };
};

struct CloudSettings {
    std::string Address, SecretKey, AppId, Version;
};

// The account on this device. The anonymous id is the key that opens the profile, so it is a secret.
struct CloudIdentity {
    std::string ProfileId, AnonymousId, AuthenticationType;
    // A value of `AuthenticationType`.
    static constexpr const char* Anonymous = "anonymous";

    bool operator==(const CloudIdentity&) const = default;
};

class Cloud : public Engine::Service<Cloud> {
public:
    virtual ~Cloud() = default;

    using Arguments = Engine::Json::Members;
    using Success = std::function<void(const std::string& json)>;  // {"data": {...}, "status": 200}
    using Failure = std::function<void(int32_t status, int32_t code, const std::string& error)>;

    // ---- This device
    virtual void Initialize(const CloudSettings& settings) = 0;  // may be called again
    virtual bool IsAuthenticated() const = 0;
    // The identity is kept on the device over restarts. SetIdentity ends the session unless `identity` is the
    // signed-in player's.
    virtual CloudIdentity Identity() const = 0;
    virtual void SetIdentity(const CloudIdentity& identity) = 0;
    // Ends the session. Earlier requests get no answer any more.
    virtual void Reset() = 0;

    // ---- Requests. Call throws for an operation that doesn't exist, and for wrong arguments.
    void Call(const std::string& service, const std::string& operation, Arguments arguments,
              const Success& success, const Failure& failure);

    // ---- Messages that arrive by themselves once "EnableRTT" has succeeded. When they end, its failure callback runs.
    virtual bool IsRealTimeEnabled() const = 0;
    std::function<void(const std::string& json)> OnChatMessage;

protected:
    virtual void Send(const std::string& service, const std::string& operation, const Engine::Json& arguments,
                      const Success& success, const Failure& failure) = 0;
};

// Arguments whose name ends with "?" may be missing.
struct CloudOperation {
    std::string_view Service, Name, Arguments;
};
std::span<const CloudOperation> CloudOperations();

}  // namespace Services
