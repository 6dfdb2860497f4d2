#include "game/GameTypes.h"

namespace Zadodir {

// Each folder lists its own classes in its KnownTypes.cpp.
// clang-format off
#define FOLDERS(FOLDER) \
    FOLDER(Camera) \
    FOLDER(Locale) \
    FOLDER(ScenesLoading) \
    FOLDER(ScenesStarters) \
    FOLDER(Sound) \
    FOLDER(KitchenBoosters) \
    FOLDER(KitchenFood) \
    FOLDER(KitchenMechanics) \
    FOLDER(KitchenOrders) \
    FOLDER(KitchenViews) \
    FOLDER(KitchenPlaces) \
    FOLDER(KitchenVisitors) \
    FOLDER(KitchenWindows) \
    FOLDER(MetaEpisodes) \
    FOLDER(MetaRewards) \
    FOLDER(MetaRewardsEvents) \
    FOLDER(MetaRewardsViews) \
    FOLDER(MetaRewardsWindows) \
    FOLDER(MetaShop) \
    FOLDER(MetaUpgrades) \
    FOLDER(MetaVanity) \
    FOLDER(Publisher) \
    FOLDER(Room) \
    FOLDER(RoomDialogs) \
    FOLDER(RoomEffects) \
    FOLDER(RoomImprovements) \
    FOLDER(RoomItems) \
    FOLDER(RoomTasks) \
    FOLDER(Tools) \
    FOLDER(ToolsShelf) \
    FOLDER(Tutorial) \
    FOLDER(UiHud) \
    FOLDER(UiWidgets) \
    FOLDER(UiWindows)
// clang-format on

#define DECLARE(folder) void Register##folder##Types();
FOLDERS(DECLARE)

void RegisterGameTypes() {
#define REGISTER(folder) Register##folder##Types();
    FOLDERS(REGISTER)
}

}  // namespace Zadodir
