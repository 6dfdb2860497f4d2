// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/ending/EndEpisodeBeforeAfterView.h"
#include "game/room/ending/EndEpisodeCommentsView.h"
#include "game/room/ending/EndEpisodeVideoPreview.h"
#include "game/room/ending/EndEpisodeWindow.h"

namespace Zadodir {

void RegisterRoomEndingTypes() {
    ADD_TYPES(EndEpisodeAssetsHolder, EndEpisodeBeforeAfterView, EndEpisodeComment, EndEpisodeCommentsMask,
              EndEpisodeCommentsView, EndEpisodeVideoPreview, EndEpisodeWindow);
}

}  // namespace Zadodir
