// Records of any type, each with a version: those that every player has one of, and those published for all.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

void PublishEntity(const std::string& entityType, const Engine::Json& data);
void DeleteEntities(const std::string& entityType,
                    const std::function<bool(const Engine::Json& data)>& isMeant);

}  // namespace Services
