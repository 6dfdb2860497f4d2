// Stands in for customer support: adds the player's requests to "support.txt" in the player's folder.
#pragma once

#include <span>

#include "engine/platform/Http.h"

namespace Services {

struct LocalSupport {
    static constexpr const char* File = "support.txt";

    static void Receive(std::span<const Engine::HttpPair> ticket);
};

}  // namespace Services
