// Stands in for the support's desk: keeps the letters that players write to it in their own folder.
#pragma once

#include <span>

#include "engine/platform/Http.h"

namespace Services {

struct LocalSupport {
    static constexpr const char* File = "support.txt";

    static void Receive(std::span<const Engine::HttpPair> ticket);
};

}  // namespace Services
