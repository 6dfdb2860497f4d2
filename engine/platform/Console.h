// The engine's own log: lines for whoever runs or debugs the game.
#pragma once

#include <cstdio>
#include <string_view>

namespace Engine {

class Console {
public:
    static void Error(std::string_view line) {
        std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
    }
};

}  // namespace Engine
