// Collects the errors that are logged while the game runs. A scenario announces the errors that must come;
// any other one makes it fail.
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

    void Announce(std::string part);  // `part` of the text of an error that must come
    std::string Surprise() const;     // the first error that was not announced; empty: none
    std::string Missing() const;      // a part that was announced but is in no error so far; empty: none

private:
    mutable std::mutex _lock;  // errors come from any thread
    std::vector<std::string> _errors, _announced;
};

}  // namespace Engine
