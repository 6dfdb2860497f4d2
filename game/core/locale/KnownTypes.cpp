// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/core/locale/FontHolder.h"

namespace Zadodir {

void RegisterLocaleTypes() {
    ADD_TYPES(FontHolder);
}

}  // namespace Zadodir
