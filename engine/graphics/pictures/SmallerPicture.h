// Makes pictures smaller, to the detail that a screen can show.
#pragma once

#include "engine/graphics/pictures/Picture.h"

namespace Engine {

// Each new pixel is the mean of the old ones that it covers. No side may become less than a quarter as long.
Picture Smaller(const Picture& from, int width, int height);

}  // namespace Engine
