#include "game/tools/shelf/WidgetShelf.h"

#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Toggle.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/controls/LockView.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/controls/RadialProgressBar.h"
#include "game/ui/controls/ToggleSwitch.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/lists/PaginationCreator.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void ShelfDoor::Describe(Engine::Fields<ShelfDoor>& f) {
    f.Value("scene", &ShelfDoor::_scene).Required();
}

void ShelfDoor::Started() {
    Get<ButtonWrapper>()->AddListener({this, &ShelfDoor::Go});
}

void ShelfDoor::Go() {
    Engine::Scenes::Current().Load(_scene);
}

void WidgetShelf::Describe(Engine::Fields<WidgetShelf>& f) {
    f.List("tabs", &WidgetShelf::_tabs);
    f.List("switches", &WidgetShelf::_switches);
    f.Value("Pages", &WidgetShelf::_pages).Required();
    f.Value("Progress", &WidgetShelf::_progress).Required();
    f.Value("Timer", &WidgetShelf::_timer).Required();
    f.Value("List", &WidgetShelf::_list).Required();
    f.Value("Lock", &WidgetShelf::_lock).Required();
    f.Value("EarnButton", &WidgetShelf::_earnButton).Required();
    f.Value("OpenButton", &WidgetShelf::_openButton).Required();
    f.Value("HideButton", &WidgetShelf::_hideButton).Required();
    f.Value("Cake", &WidgetShelf::_cake).Required();
    f.Value("Coins", &WidgetShelf::_coins).Required();
}

void WidgetShelf::Started() {
    GameState::TryCreate();
    ManagerResolver& managers = GameState::Instance().ManagerResolver();
    managers.AddManager(std::make_unique<UiManager>(), this);
    managers.AddManager(std::make_unique<CurrencyManager>(), this);
    Tarvik::EventManager::Fire(Scene_Initialized{});
    for (const Engine::Ref<BaseTab>& tab : _tabs) tab->Init();
    for (const Engine::Ref<ToggleSwitch>& each : _switches) each->Setup(each == _switches.front(), nullptr);
    _pages->CreateToggles(5);
    _pages->Toggles()[1]->SetOn(true);
    _progress->Setup(0.64f);
    _timer->Setup(Tarvik::TimeDelta::FromValues(0, 2, 15, 0), 2);
    _list->Init();
    _earnButton->AddListener({this, &WidgetShelf::Earn});
    _openButton->AddListener({this, &WidgetShelf::OpenLock});
    _hideButton->AddListener({this, &WidgetShelf::HideHud});
}

void WidgetShelf::Destroyed() {
    if (GameState::HasInstance()) GameState::Instance().ManagerResolver().UnregSceneScopedManagers(this);
}

void WidgetShelf::Earn() {
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 250, "shelf");
    _coins->PlayRewardCollectEffect();
}

void WidgetShelf::OpenLock() {
    _lock->PlayUnlockAnimation();
}

void WidgetShelf::HideHud() {
    auto all = UiManager::Instance()->GetAllUi();
    if (UiExtensions::IsAnyShown(all))
        UiExtensions::Hide(all);
    else
        UiExtensions::Show(all);
}

void WidgetShelf::Step() {
    _fill = std::fmod(_fill + Engine::Clock::Current().Delta() / 4, 1.f);
    _cake->SetFillAmount(_fill);
}

}  // namespace Zadodir
