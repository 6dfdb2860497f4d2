// What files can name beside the game's own classes, for whoever works on the game.
#pragma once

namespace Zadodir {

void RegisterToolTypes();

}  // namespace Zadodir
