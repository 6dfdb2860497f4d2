#include "game/app/GameTypes.h"

#include "engine/graphics/Drawable.h"
#include "framework/adsystem/window/AdWindow.h"

namespace Zadodir {

// Each of these folders has a KnownTypes.cpp with its function `Register…Types`.
// clang-format off
#define FOLDERS(FOLDER) \
    FOLDER(Ads) \
    FOLDER(Analytics) \
    FOLDER(App) \
    FOLDER(Camera) \
    FOLDER(KitchenBoosters) \
    FOLDER(KitchenFood) \
    FOLDER(KitchenHud) \
    FOLDER(KitchenMechanics) \
    FOLDER(KitchenOrders) \
    FOLDER(KitchenPlaces) \
    FOLDER(KitchenUpgrades) \
    FOLDER(KitchenViews) \
    FOLDER(KitchenVisitors) \
    FOLDER(KitchenWindows) \
    FOLDER(Locale) \
    FOLDER(MetaAccount) \
    FOLDER(MetaBlogWindows) \
    FOLDER(MetaDaily) \
    FOLDER(MetaEnergy) \
    FOLDER(MetaEpisodes) \
    FOLDER(MetaEventsStarTournament) \
    FOLDER(MetaEventsStarTournamentWindows) \
    FOLDER(MetaEventsStrike) \
    FOLDER(MetaEventsSubscribers) \
    FOLDER(MetaEventsTournaments) \
    FOLDER(MetaEventsTournamentsHud) \
    FOLDER(MetaEventsTournamentsWindows) \
    FOLDER(MetaInbox) \
    FOLDER(MetaRewards) \
    FOLDER(MetaRewardsEvents) \
    FOLDER(MetaRewardsViews) \
    FOLDER(MetaRewardsWindows) \
    FOLDER(MetaSettings) \
    FOLDER(MetaShop) \
    FOLDER(MetaShopWindows) \
    FOLDER(MetaUpgrades) \
    FOLDER(MetaUpgradesWindows) \
    FOLDER(MetaVanity) \
    FOLDER(MetaVanityWindows) \
    FOLDER(Publisher) \
    FOLDER(Room) \
    FOLDER(RoomDialogs) \
    FOLDER(RoomEffects) \
    FOLDER(RoomEnding) \
    FOLDER(RoomImprovements) \
    FOLDER(RoomItems) \
    FOLDER(RoomTasks) \
    FOLDER(Sound) \
    FOLDER(Tutorial) \
    FOLDER(UiControls) \
    FOLDER(UiHud) \
    FOLDER(UiLists) \
    FOLDER(UiText) \
    FOLDER(UiWidgets) \
    FOLDER(UiWindows)
// clang-format on

#define DECLARE(folder) void Register##folder##Types();
FOLDERS(DECLARE)

void RegisterGameTypes() {
    Engine::SortingLayers::Set(
        {"Room/Back", "Room/Mid", "Room/Front", "Kitchen/Mid", "Kitchen/Front", "UI/Front"});
    Tarvik::RegisterAdWindowTypes();
#define REGISTER(folder) Register##folder##Types();
    FOLDERS(REGISTER)
}

}  // namespace Zadodir
