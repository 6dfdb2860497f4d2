// Registers this folder's classes under the names that templates use.
#include "engine/data/Type.h"
#include "game/meta/daily/DailyRewardUI.h"
#include "game/meta/daily/DailyRewardWindow.h"

namespace Zadodir {

void RegisterMetaDailyTypes() {
    ADD_TYPES(CheckpointBoxView, DailyRewardAvatarView, DailyRewardCard, DailyRewardUI, DailyRewardWindow,
              MonthRewardCheckpoint, MonthRewardView);
}

}  // namespace Zadodir
