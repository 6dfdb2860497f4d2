// Paints a picture by its recipe, one layer after another.
#pragma once

#include <functional>

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

// Returns the icon or the finished picture that a layer names.
using PictureSource = std::function<Picture(const Layer&)>;

Picture PaintPicture(const Recipe& recipe, const PictureSource& source);

}  // namespace Tools
