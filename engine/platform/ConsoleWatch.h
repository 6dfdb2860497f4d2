// Passes console lines to a function as long as the ConsoleWatch lives. The function runs on the thread that
// wrote the line.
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
