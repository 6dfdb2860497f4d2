// Entities are records of any type, each with a version. A player has at most one entity of a type.
// PublishEntity makes one that belongs to nobody and that all players can read.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

void PublishEntity(const std::string& entityType, const Engine::Json& data);
void DeleteEntities(const std::string& entityType,
                    const std::function<bool(const Engine::Json& data)>& isMeant);

}  // namespace Services
