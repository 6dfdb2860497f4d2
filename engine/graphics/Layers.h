// The 32 layers that objects lie on and cameras show or hide.
#pragma once

#include <string_view>

namespace Engine {

class Layers {
public:
    static constexpr int Count = 32;
    static int Find(std::string_view name);
    static std::string_view Name(int layer);
};

}  // namespace Engine
