// Pictures in a form that unpacks in a few milliseconds, whatever their size. The content tool writes them.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/graphics/pictures/Picture.h"
#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

std::string PackPicture(const Picture& picture);

// False when it is no packed picture.
bool ReadPackedSize(std::string_view file, int& width, int& height);
Picture UnpackPicture(std::string_view file);  // throws an Error that says what is wrong
// Unpacks only these parts of the picture, in their order.
std::vector<Picture> UnpackParts(std::string_view file, std::span<const PixelRect> parts);

}  // namespace Engine
