// The players' profiles, for those services that show them.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

// An account has "name", "picture", "summary", "attributes", "country", "identities", "keys", "friends", and
// the times "created" and "seen". Without such a player the result is an empty object.
Engine::Json ReadAccount(const std::string& profileId);
void ChangeAccount(const std::string& profileId, const std::function<void(Engine::Json& account)>& change);
std::vector<std::string> AccountIds();

}  // namespace Services
