// The cloud that the game ships with: it lives on the player's own machine and keeps its records in "cloud.json" in the
// player's folder, a list for each type.
#pragma once

#include "services/StandIn.h"
#include "services/cloud/Cloud.h"

namespace Services {

class LocalCloud final : public Cloud, public StandIn {
public:
    void AddEntity(const std::string& entityType, const Engine::Json& data);
    size_t CountEntities(const std::string& entityType) const;

    void GetEntityPage(const std::string& entityType, const std::string& jsonContext, const Success& success,
                       const Failure& failure) override;
    void RunScript(const std::string& scriptName, const std::string& jsonScriptData, const Success& success,
                   const Failure& failure) override;
    // Knows no bad words.
    void CheckProfanity(const std::string& text, const std::string& languages, const Success& success,
                        const Failure& failure) override;

private:
    void Answer(const Engine::Json& data, const Success& success, const Failure& failure);
};

}  // namespace Services
