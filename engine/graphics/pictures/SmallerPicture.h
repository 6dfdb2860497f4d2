// A picture in the detail that a screen can show.
#pragma once

#include "engine/graphics/pictures/Picture.h"

namespace Engine {

// Each pixel is the mean of those that it covers. No side becomes less than a quarter as long.
Picture Smaller(const Picture& from, int width, int height);

}  // namespace Engine
