// Reads and changes the cloud's groups of players.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

// Throws a CloudRefusal when there is no such group.
Engine::Json ReadGroup(const std::string& id);
void CheckMember(const std::string& groupId, const std::string& player);
void ChangeGroup(const std::string& id, const std::function<void(Engine::Json& group)>& change);

}  // namespace Services
