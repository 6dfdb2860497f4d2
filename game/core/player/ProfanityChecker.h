// Looks for bad words and contact details in the name that a player has typed.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Referable.h"

namespace Zadodir {

class IProfanityChecker : public Engine::Referable {
public:
    using Answer = std::function<void(bool isClean)>;

    virtual void Setup(const std::string& userLanguage) = 0;
    virtual void CheckString(const std::string& str, const Answer& checkCallback) = 0;
};

// Asks the cloud. A failed request or an unreadable answer counts as not clean.
class BraincloudProfanityChecker final : public IProfanityChecker {
public:
    void Setup(const std::string& userLanguage) override;
    void CheckString(const std::string& str, const Answer& checkCallback) override;

private:
    std::string _languages = "en";
};

// For games without a cloud: knows two bad words, and answers after a second.
class FakeProfanityChecker final : public IProfanityChecker {
public:
    void Setup(const std::string& /*userLanguage*/) override {}
    void CheckString(const std::string& str, const Answer& checkCallback) override;
};

}  // namespace Zadodir
