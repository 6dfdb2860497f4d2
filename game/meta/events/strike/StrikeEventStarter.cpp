#include "game/meta/events/strike/StrikeEventStarter.h"

#include "game/core/player/CurrencyManager.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/KitchenEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/EventManagers.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/inbox/InboxManager.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchaseResultPopup.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/BackButtonManager.h"

namespace Zadodir {

static constexpr const char* RoomName = "event_strike";

void StrikeEventStarter::InitManagers() {
    SceneStarter::InitManagers();
    StrikeEventWindowsHelper& windows = AddManager<StrikeEventWindowsHelper>();
    windows.Init();
    AddManager<CommonVisitorsManager>();
    AddManager<BoosterManager>(LevelId::Empty);
    AddManager<EnergyManager>();
    AddManager<CurrencyManager>();
    AddManager<CustomizationManager>();
    TutorialsManager& tutorials = AddManager<TutorialsManager>(RoomName);
    AddManager<PurchaseManager>();
    AddManager<EpisodesManager>(RoomName);
    AddManager<InboxManager>();
    AddManager<StrikeEventManager>(true);
    AddManager<StrikeLevelManager>(StrikeEventManager::Controller().GetCurrentLevel());
    AddEventManagers(*this);
    tutorials.Init();
    AddManager<StrikeBackButtonManager>();
    AddManager<BlogManager>().Init(false);
    windows.PopupProcessor->RegisterHandler(std::make_unique<PurchaseResultPopupHandler>());
}

void StrikeEventWindowsHelper::TryShowStartLevelWindow() {
    ShowWindow<StartLevelWindow>([](StartLevelWindow& window) {
        window.SetupFromRoom();
        window.Controller()->Show();
    });
}

void StrikeLevelManager::StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) {
    Tarvik::EventManager::Fire(KitchenBack_Snapshot{});
    CommonWindowsHelper::TryToHideAllWindows();
    BaseLevelManager::StartLevel(level, activeBoosters);
}

}  // namespace Zadodir
