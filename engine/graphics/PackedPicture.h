// Pictures in a form that unpacks in a few milliseconds, whatever their size. The content tool writes them.
#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/Picture.h"

namespace Engine {

std::string PackPicture(const Picture& picture);

// False when it is no packed picture.
bool ReadPackedSize(std::string_view file, int& width, int& height);
Picture UnpackPicture(std::string_view file);  // throws an Error that says what is wrong

}  // namespace Engine
