#include "game/core/scenes/starters/KitchenStarter.h"

#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/core/player/CurrencyManager.h"
#include "game/kitchen/level/PauseController.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/room/Snapshot.h"
#include "game/ui/windows/BackButtonManager.h"

namespace Zadodir {

void KitchenStarter::Describe(Engine::Fields<KitchenStarter>& f) {
    f.Value("GameLevel", &KitchenStarter::GameLevel).Required();
    f.Value("KitchenUICanvas", &KitchenStarter::KitchenUICanvas).Required();
}

void KitchenStarter::Init() {
    if (_isInit) return;
    _sceneInfo = KitchenSceneInfo(*this);
    BackSprite = Snapshot::CurrentSprite;
    InitManagers();
    InitComponents();
    PostInitComponents();
    InitFinished();
    GameState::Instance().PauseController().Clear();
}

// The managers of a level, in the order in which they need each other.
void KitchenStarter::InitManagers() {
    SceneStarter::InitManagers();
    Windows = std::make_shared<KitchenWindowsHelper>();
    AddManager<CurrencyManager>();
    AddManager<KitchenBackButtonManager>();
}

void KitchenStarter::InitFinished() {
    for (const Engine::Ref<Component>& component : Components())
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
