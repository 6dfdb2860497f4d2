#include "game/kitchen/windows/CheeringGuest.h"

#include "engine/core/Text.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

void CheeringGuest::Describe(Engine::Fields<CheeringGuest>& f) {
    f.Value("place", &CheeringGuest::Place);
}

void CheeringGuest::Enabled() {
    const auto level = LevelProcessManager::Instance();
    const auto figure = Owner().GetBelow<UiSkeletonWrapper>();
    const auto place = static_cast<size_t>(Place);
    if (level && figure && place < level->LastGuests().size())
        figure->SetupSkin(Engine::ToLower(level->LastGuests()[place]));
}

}  // namespace Zadodir
