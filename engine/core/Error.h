// What the engine throws when it can't do what it was asked.
#pragma once

#include <stdexcept>
#include <string>

namespace Engine {

class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace Engine
