// Groups of players, for the scripts that run their events.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

Engine::Json ReadGroup(const std::string& id);                            // refuses when there is none
void CheckMember(const std::string& groupId, const std::string& player);  // refuses when the player is none
void ChangeGroup(const std::string& id, const std::function<void(Engine::Json& group)>& change);

}  // namespace Services
