// Makes and deletes entities of the cloud, such as letters to the players. All players can read what
// PublishEntity makes.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

void PublishEntity(const std::string& entityType, const Engine::Json& data);
void DeleteEntities(const std::string& entityType,
                    const std::function<bool(const Engine::Json& data)>& isMeant);

}  // namespace Services
