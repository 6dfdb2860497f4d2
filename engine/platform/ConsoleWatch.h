// Hears every line of the console while it lives, on the thread that wrote it, but not the lines that it writes itself.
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
