// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/tutorial/HoleScreenView.h"

namespace Zadodir {

void RegisterTutorialTypes() {
    ADD_TYPES(HoleScreenView);
}

}  // namespace Zadodir
