#include "game/kitchen/KitchenStarter.h"

#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/core/bundles/PrefabsController.h"
#include "game/core/camera/Snapshot.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/food/DishBuildingInfo.h"
#include "game/kitchen/food/KitchenRecipes.h"
#include "game/kitchen/level/ComboManager.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapManager.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/KitchenPoolsHolder.h"
#include "game/kitchen/places/TimerPoolsHolder.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/events/EventManagers.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchaseResultPopup.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/BackButtonManager.h"

namespace Zadodir {

using Engine::Ref;

void KitchenStarter::Describe(Engine::Fields<KitchenStarter>& f) {
    PARTS(f, GameLevel, KitchenUICanvas);
    f.Value("KitchenPoolsHolder", &KitchenStarter::KitchenPoolsHolder);
    f.Value("VisitorsHolder", &KitchenStarter::VisitorsHolder);
}

void KitchenStarter::Init() {
    if (_isInit) return;
    _sceneInfo = KitchenSceneInfo(*this);
    LevelController& levels = GameState::Instance().Get<LevelController>();
    // Testers can open a kitchen without starting a level in a room first.
    if (!levels.CurLevelId.IsValid() && !Configs::IsProd())
        levels.CurLevelId =
            GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel(RestaurantName());
    if (!LevelId::CheckLevelValid(levels.CurLevelId, true))
        return Tarvik::Log::TraceError(GameLogTag::Kitchen, "KitchenStarter: Level is not launched properly");
    BackSprite = Snapshot::CurrentSprite;
    InitManagers();
    LoadPools();
    InitComponents();
    if (KitchenPoolsHolder) KitchenPoolsHolder->Init(*this);
    PostInitComponents();
    InitFinished();
    LevelProcessManager::Instance()->StartLevel();
    GameState::Instance().Get<PauseController>().Clear();
    levels.OnKitchenOpened();
}

// The constructor of a manager can use the managers that were added before it.
void KitchenStarter::InitManagers() {
    const LevelId level = GameState::Instance().Get<LevelController>().CurLevelId;
    SceneStarter::InitManagers();
    KitchenWindowsHelper& windows = AddManager<KitchenWindowsHelper>();
    if (level.IsPrestigeLevel())
        AddManager<PrestigeKitchenLevelManager>(level);
    else
        AddManager<KitchenLevelManager>(level);
    AddManager<AutobalanceManager>(level);
    AddManager<KitchenVisitorsManager>(*this);
    LevelProcessManager& process = AddManager<LevelProcessManager>(CallbackHandler);
    AddManager<BoosterManager>(level, *this);
    process.SetupHandlers();
    AddManager<CustomizationManager>();
    AddManager<EnergyManager>();
    AddManager<UpgradeManager>(level, true);
    if (level.IsEventLevel())
        AddManager<StrikeEventManager>(true);
    else
        AddManager<DialogManager>(RestaurantName());
    AddManager<CurrencyManager>();
    AddManager<ComboManager>();
    AddManager<TripleTapManager>();
    AddEventManagers(*this);
    AddManager<PurchaseManager>();
    AddManager<KitchenBackButtonManager>();
    AddManager<TutorialsManager>(RestaurantName()).Init();
    AddManager<BlogManager>().Init(false);
    windows.Init();
    windows.PopupProcessor->RegisterHandler(std::make_unique<PurchaseResultPopupHandler>());
}

static int UpgradeLevel(const std::string& upgradeName) {
    auto upgrades = UpgradeManager::Instance();
    return upgrades ? upgrades->GetCurrentUpgradeLevel(upgradeName) : -1;
}

void KitchenStarter::LoadPools() {
    const PrefabsController& prefabs = GameState::Instance().Get<PrefabsController>();
    std::vector<StateModel> recipes;
    std::vector<DishBuildingModel> dishes;
    for (const auto& file : prefabs.GetDataFromCache<KitchenRecipes>()) {
        recipes.insert(recipes.end(), file->Cooking.begin(), file->Cooking.end());
        dishes.insert(dishes.end(), file->Dishes.begin(), file->Dishes.end());
    }
    auto combinations = std::make_shared<Zadodir::CombinationInfo>();
    combinations->InitByObjects(std::move(recipes));
    CombinationInfo = combinations;
    auto building = std::make_shared<Zadodir::DishBuildingInfo>();
    building->InitByObjects(std::move(dishes), GameState::Instance().Get<KitchenController>().GetAliasInfos(
                                                   FoodsItem::CurrentLevelId()));
    DishBuildingInfo = building;

    OrderController = VisitorsHolder;
    if (!KitchenPoolsHolder) return;
    FoodPoolsHolder = KitchenPoolsHolder->FoodPoolsHolder();
    TimerPoolsHolder = KitchenPoolsHolder->TimerPoolsHolder();
    FlyingOrdersPool = KitchenPoolsHolder->FlyingOrdersPool();
    if (FoodPoolsHolder)
        FoodPoolsHolder->InitByObjects(prefabs.GetPrefabsFromCache<FoodController>(), &UpgradeLevel);
    if (TimerPoolsHolder)
        TimerPoolsHolder->InitByObjects(combinations->TimersCount(),
                                        prefabs.GetPrefabsFromCache<CookingTimerView>());
}

void KitchenStarter::InitFinished() {
    for (const Ref<Component>& component : Components())
        if (auto* part = component->As<BaseKitchenComponent>()) part->InitFinished = true;
    _isInit = true;
}

void CommonKitchenStarter::Init() {
    if (_isInit) return;
    Starter = Engine::Scenes::Current().Get<KitchenStarter>();
    InitComponents();
    PostInitComponents();
    _isInit = true;
}

}  // namespace Zadodir
