// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/meta/episodes/EpisodeLockView.h"
#include "game/meta/episodes/EpisodesButton.h"
#include "game/meta/episodes/EpisodesSpriteSetup.h"
#include "game/meta/episodes/EpisodesWindow.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/meta/episodes/SceneEventProgressWidget.h"

namespace Zadodir {

void RegisterMetaEpisodesTypes() {
    ADD_TYPES(EpisodesSpriteSetup, EpisodeCardSpriteSetup);
    ADD_TYPES(EpisodesWindow, EpisodesFilterTab, EpisodeItemView, EpisodeStatuses, EpisodeCardView,
              EpisodeMessageView, EpisodeProfileView, EpisodePairProfileView, EpisodeButtons,
              EpisodeConfirmationView, EndOfContentWindow);
    ADD_TYPES(EpisodesButton, NextLevelButton, EpisodeLockView, SceneEventProgressWidget);
}

}  // namespace Zadodir
