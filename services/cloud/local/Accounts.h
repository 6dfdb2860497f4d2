// The players' profiles, for those services that show them.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

// {"name", "picture", "summary", "attributes", "country", "identities", "keys", "friends"}; an empty object when there is
// no such player.
Engine::Json ReadAccount(const std::string& profileId);
void ChangeAccount(const std::string& profileId, const std::function<void(Engine::Json& account)>& change);
std::vector<std::string> AccountIds();

}  // namespace Services
