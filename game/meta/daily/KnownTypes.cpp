// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/daily/DailyRewardUI.h"
#include "game/meta/daily/DailyRewardWindow.h"

namespace Zadodir {

void RegisterMetaDailyTypes() {
    ADD_TYPES(CheckpointBoxView, DailyRewardAvatarView, DailyRewardCard, DailyRewardUI, DailyRewardWindow,
              MonthRewardCheckpoint, MonthRewardView);
}

}  // namespace Zadodir
