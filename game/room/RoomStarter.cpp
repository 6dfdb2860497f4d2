#include "game/room/RoomStarter.h"

#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/account/ProfileDelete.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/EventManagers.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/inbox/InboxManager.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/publisher/AuthCertifyWindow.h"
#include "game/publisher/VelkManager.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/RoomWindowsHelper.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/BackButtonManager.h"

namespace Zadodir {

void RoomStarter::Init() {
    if (_isInit) return;
    _sceneInfo = RoomSceneInfo(*this);
    InitManagers();
    InitComponents();
    PostInitComponents();
    GameState::Instance().SaveAndUpload(true);
    _isInit = true;
    GameState::Instance().Get<PauseController>().Clear();
    Tarvik::EventManager::Subscribe<Scene_BeforeLoading>(this, &RoomStarter::OnLeaving);
}

// Asks for the picture of the room that is seen over the kitchen's counter.
void RoomStarter::OnLeaving(const Scene_BeforeLoading& e) {
    if (e.NextScene.Type == SceneType::Kitchen) Tarvik::EventManager::Fire(KitchenBack_Snapshot{});
}

// The order matters: `DialogManager`, for example, uses the `TaskManager` in its constructor.
void RoomStarter::InitManagers() {
    SceneStarter::InitManagers();
    const std::string& restaurant = _sceneInfo.RestaurantName;
    RoomWindowsHelper& windows = AddManager<RoomWindowsHelper>();
    const LevelId level = GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel(restaurant);
    TellPublisher();
    InitRoomLevelManager();
    AddManager<CommonVisitorsManager>();
    AddManager<BoosterManager>(level);
    AddManager<TaskManager>(restaurant);
    AddManager<TaskCompleteActionsManager>();
    AddManager<ImprovementManager>(restaurant);
    AddManager<ImprovementEffectsManager>();
    AddManager<CustomizationManager>();
    AddManager<UpgradeManager>(level);
    AddManager<DialogManager>(restaurant);
    AddManager<EnergyManager>();
    AddManager<CurrencyManager>();
    AddManager<EpisodesManager>(restaurant);
    AddManager<DailyRewardManager>();
    AddManager<InboxManager>();
    AddManager<StrikeEventManager>(false);
    AddEventManagers(*this);
    AddManager<PurchaseManager>();
    AddManager<RoomBackButtonManager>();
    AddManager<TutorialsManager>(restaurant).Init();
    BlogManager& blog = AddManager<BlogManager>();
    AddManager<ProfileDeleteManager>();
    GameState::Instance().ManagerResolver().AddManager(BaseRateDialogManager::Create(), this);
    windows.Init();  // after the managers above, because its popups use them
    blog.Init(true);
    GameState::Instance().Get<LevelController>().FinishInterruptedWin();
}

void RoomStarter::InitRoomLevelManager() {
    GameState& state = GameState::Instance();
    const std::string& restaurant = _sceneInfo.RestaurantName;
    if (state.Get<ProgressController>().IsEpisodeCompleted(restaurant)) {
        state.Get<TasksController>().GiveStarsForNewTasks(restaurant);
        AddManager<PrestigeRoomLevelManager>(
            state.Get<PrestigeLevelController>().GetCurrentPrestigeLevelForEpisode(restaurant));
        Tarvik::EventManager::Subscribe<PrestigeModeEnded>(this, &RoomStarter::OnPrestigeModeEnded);
        return;
    }
    AddManager<RoomLevelManager>(state.Get<ProgressController>().GetCurrentEpisodeLevel(restaurant));
    Tarvik::EventManager::Subscribe<PrestigeModeStarted>(this, &RoomStarter::OnPrestigeModeStarted);
}

void RoomStarter::OnPrestigeModeStarted() {
    GameState& state = GameState::Instance();
    state.ManagerResolver().RemoveManager<RoomLevelManager>();
    AddManager<PrestigeRoomLevelManager>(
        state.Get<PrestigeLevelController>().GetCurrentPrestigeLevelForEpisode(_sceneInfo.RestaurantName));
    Tarvik::EventManager::Unsubscribe<PrestigeModeStarted>(this, &RoomStarter::OnPrestigeModeStarted);
    Tarvik::EventManager::Subscribe<PrestigeModeEnded>(this, &RoomStarter::OnPrestigeModeEnded);
}

void RoomStarter::OnPrestigeModeEnded(const PrestigeModeEnded& e) {
    if (e.Restaurant != _sceneInfo.RestaurantName) return;
    Tarvik::EventManager::Unsubscribe<PrestigeModeEnded>(this, &RoomStarter::OnPrestigeModeEnded);
    GameState::Instance().ManagerResolver().RemoveManager<PrestigeRoomLevelManager>();
    InitRoomLevelManager();
}

void RoomStarter::TellPublisher() {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    if (AuthCertifyWindow::IsDue()) CommonWindowsHelper::TryShowAuthCertifyWindow();
    publisher->SetShowIdAndVersion();
    if (!publisher->IsEnterGame) {
        publisher->OnTjCustom("app_home_show");
        publisher->IsEnterGame = true;
        publisher->LoadTesters();
    }
    // With the ids in the publisher's record, another device of the player finds this progress in the cloud.
    const CloudController& cloud = GameState::Instance().Get<CloudController>();
    if (publisher->BrainCloudData.ProfileId.empty() && !cloud.UserId().empty())
        publisher->GameSystemReport(cloud.UserId(), cloud.AnonymousId());
    publisher->SceneName = _sceneInfo.RestaurantName;
    if (_sceneInfo.RestaurantName != ProgressController::FirstEpisode)
        publisher->LoadOrSaveData("WeiChatSuport", "1");
}

void CommonRoomStarter::Init() {
    if (_isInit) return;
    InitComponents();
    PostInitComponents();
    _isInit = true;
}

}  // namespace Zadodir
