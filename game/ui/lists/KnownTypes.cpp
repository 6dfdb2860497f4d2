// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/lists/HorizontalScrollSnap.h"
#include "game/ui/lists/PaginationCreator.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/lists/ScrollAreaWrapper.h"

namespace Zadodir {

void RegisterUiListsTypes() {
    ADD_TYPES(RectMaskWrapper, ScrollAreaMask, ScrollAreaWrapper, PaginationCreator, HorizontalScrollSnap);
}

}  // namespace Zadodir
