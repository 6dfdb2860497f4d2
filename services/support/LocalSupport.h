// The support's stand-in: keeps players' letters in the player's folder.
#pragma once

#include <span>

#include "engine/platform/Http.h"

namespace Services {

struct LocalSupport {
    static constexpr const char* File = "support.txt";

    static void Receive(std::span<const Engine::HttpPair> ticket);
};

}  // namespace Services
