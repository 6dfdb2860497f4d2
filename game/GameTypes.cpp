#include "game/GameTypes.h"

namespace Zadodir {

// One line for each component and data class: Types::Add<StartLevelWindow>("StartLevelWindow");
void RegisterGameTypes() {}

}  // namespace Zadodir
