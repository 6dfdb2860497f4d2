// Reads and changes the accounts of the cloud's players.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

// Returns an empty object if there is no such player.
Engine::Json ReadAccount(const std::string& profileId);
void ChangeAccount(const std::string& profileId, const std::function<void(Engine::Json& account)>& change);
std::vector<std::string> AccountIds();

}  // namespace Services
