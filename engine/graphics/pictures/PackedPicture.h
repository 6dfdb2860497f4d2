// A format for pictures in bundles, which unpacks quickly.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/graphics/pictures/Picture.h"
#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

std::string PackPicture(const Picture& picture);

bool ReadPackedSize(std::string_view file, int& width, int& height);
Picture UnpackPicture(std::string_view file);
// Unpacks only the bands of rows in which the parts lie.
std::vector<Picture> UnpackParts(std::string_view file, std::span<const PixelRect> parts);

}  // namespace Engine
