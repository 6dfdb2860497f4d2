// Registers the classes of this folder that content files can name.
#include "engine/data/Type.h"

#include "game/core/locale/FontHolder.h"

namespace Zadodir {

void RegisterLocaleTypes() {
    ADD_TYPES(FontHolder);
}

}  // namespace Zadodir
