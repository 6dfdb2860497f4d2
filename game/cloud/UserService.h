// Asks the cloud for the name, country, time zone and email address that belong to a player's profile id.
// The game doesn't use it yet.
#pragma once

#include "game/cloud/ScriptRunner.h"

namespace Zadodir {

// The request spells its key profile_id, while the response uses profileId, so the two keys can't
// be swapped or unified here alone.
struct GetPlayerBrainCloudEntityRequest {
    std::string profile_id;

    static void Describe(Engine::Fields<GetPlayerBrainCloudEntityRequest>& f) {
        f.Value("profile_id", &GetPlayerBrainCloudEntityRequest::profile_id);
    }
};

// If the script succeeds but returns null or plain text, the promise still resolves, and all
// fields keep the defaults given here.
struct GetPlayerBrainCloudEntityResponse {
    std::string emailAddress, playerName, profileId, countryCode;
    int32_t timeZoneOffset = 0;

    static void Describe(Engine::Fields<GetPlayerBrainCloudEntityResponse>& f) {
        f.Value("emailAddress", &GetPlayerBrainCloudEntityResponse::emailAddress);
        f.Value("playerName", &GetPlayerBrainCloudEntityResponse::playerName);
        f.Value("profileId", &GetPlayerBrainCloudEntityResponse::profileId);
        f.Value("countryCode", &GetPlayerBrainCloudEntityResponse::countryCode);
        f.Value("timeZoneOffset", &GetPlayerBrainCloudEntityResponse::timeZoneOffset);
    }
};

class UserService final {
public:
    // The script runner keeps a reference to the serializer, which must therefore outlive this
    // service.
    explicit UserService(const Tarvik::IJsonSerializer& serializer) : _scriptRunner(serializer) {}

    // The request is turned into JSON before the method returns, so the profile id needn't live
    // until the reply arrives.
    Engine::Promise<GetPlayerBrainCloudEntityResponse> GetPlayerBrainCloudEntity(
        const std::string& profileId) const {
        return _scriptRunner.RunDataScript<GetPlayerBrainCloudEntityResponse>(
            "GetPlayerBrainCloudEntity", GetPlayerBrainCloudEntityRequest{profileId});
    }

private:
    ScriptRunner _scriptRunner;
};

}  // namespace Zadodir
