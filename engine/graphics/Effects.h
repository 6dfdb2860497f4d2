// Effects: shaders with named values. A new effect is a new row of the table in Effects.cpp.
#pragma once

#include <string_view>
#include <vector>

#include "engine/graphics/Material.h"

namespace Engine {

struct Effect {
    std::string_view Name;
    // Drawn with the usual shaders for sprites and texts, without a Shade of its own.
    bool IsShared = false;
    struct Number {
        std::string_view Name;
        Vec4 Default;
    };
    std::vector<Number> Numbers;  // each is a vec4 of this name in the shader
    // Each is a sampler in the shader; NAME_Place has its tiling and offset.
    std::vector<std::string_view> Textures;
    std::string_view Shade;  // the body of `vec4 Shade()`, which returns a premultiplied colour
};

class Effects {
public:
    static const Effect* Find(std::string_view name);
};

}  // namespace Engine
