// Calls the notice with every console line while the watch lives, on the thread that wrote the line. Lines
// written inside a notice are left out.
#pragma once

#include "engine/platform/Console.h"

namespace Engine {

class ConsoleWatch {
public:
    explicit ConsoleWatch(Console::Notice notice);
    ~ConsoleWatch();
    ConsoleWatch(const ConsoleWatch&) = delete;
    ConsoleWatch& operator=(const ConsoleWatch&) = delete;

private:
    std::shared_ptr<const Console::Notice> _notice;
};

}  // namespace Engine
