// The cloud back end, as far as the game asks it directly: records that it keeps for all players, and scripts that run
// there. Everything happens on the main thread. An answer comes after the call has returned, late, or never.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Service.h"

namespace Services {

class Cloud : public Engine::Service<Cloud> {
public:
    virtual ~Cloud() = default;

    using Success = std::function<void(const std::string& json)>;
    using Failure = std::function<void(int32_t status, int32_t code, const std::string& error)>;

    // A page of the records of one type. The context is JSON: "pagination" with "rowsPerPage" and "pageNumber", which
    // counts from 1, and "searchCriteria".
    virtual void GetEntityPage(const std::string& entityType, const std::string& jsonContext,
                               const Success& success, const Failure& failure) = 0;
    virtual void RunScript(const std::string& scriptName, const std::string& jsonScriptData,
                           const Success& success, const Failure& failure) = 0;
    // Counts bad words, and addresses and telephone numbers, too. The languages are codes with commas between them.
    virtual void CheckProfanity(const std::string& text, const std::string& languages, const Success& success,
                                const Failure& failure) = 0;
};

}  // namespace Services
