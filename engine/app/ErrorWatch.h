// Notes the errors that are logged while a scenario plays: those that it announces must come, and no others.
#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Service.h"

namespace Engine {

class ErrorWatch : public Service<ErrorWatch> {
public:
    ErrorWatch();
    ~ErrorWatch();

    void Announce(std::string part);  // a part of an error's text
    std::string Surprise() const;     // the first error that was not announced; empty: none
    std::string Missing() const;      // an announced error that has not come

private:
    mutable std::mutex _lock;  // errors come from any thread
    std::vector<std::string> _errors, _announced;
};

}  // namespace Engine
