/*
 * Connects the testers' panel with the game's scenes and the device storage. A scene load event
 * selects the group of options to add, and a loading screen takes the group out again. Whenever
 * the panel's list changes, the saved pins are applied to it; when a tester changes pins, the
 * panel's callbacks write them back. BringDebugPanel registers the setup that creates the debug
 * components, and the work to do at the first scene load.
 */
#include "game/tools/debug/DebugHolder.h"

#include "engine/object/Scene.h"
#include "framework/app/ProjectContext.h"
#include "game/core/configs/Configs.h"
#include "game/core/scenes/DebugPanel.h"
#include "game/messages/SceneEvents.h"
#include "game/publisher/VelkManager.h"
#include "game/tools/debug/ClickSimulator.h"
#include "game/tools/debug/GlobalDebugOptions.h"
#include "game/tools/debug/KitchenDebugGroup.h"
#include "game/tools/debug/MainMenuDebugGroup.h"
#include "game/tools/debug/RoomDebugGroup.h"

namespace Zadodir {

using Option = DebugOptionsPanel::Option;

static Tarvik::IDeviceStorage& Storage() {
    return Tarvik::ProjectContextResolver::DeviceStorage();
}

void DebugHolder::Created() {
    SingleBehaviour::Created();
    _panel = &DebugOptionsPanel::Instance();
    _panel->UnpinAllClicked = {this, &DebugHolder::UnpinCurrentOptions};
    _panel->PinActionCommitted = {this, &DebugHolder::UpdatePinnedItems};
    _subscriptions.When<Scene_LoadCompleted>(this, &DebugHolder::OnSceneLoaded);
    _subscriptions.When<Loading_Open>(this, &DebugHolder::OnLoading);
    _subscriptions.When<KitchenLoading_Open>(this, &DebugHolder::OnLoading);
    _panel->OptionsUpdated.Add({this, &DebugHolder::OnOptionsUpdated});
    OnOptionsUpdated();  // restores the pins of options that are in the panel already
}

void DebugHolder::Destroyed() {
    if (!_panel) return;
    // These callbacks have one slot each, so they are cleared only if they still point to this
    // object; another owner's callback stays. OptionsUpdated is a list, from which only the own
    // entry is taken.
    if (_panel->UnpinAllClicked == Engine::Callback<>(this, &DebugHolder::UnpinCurrentOptions))
        _panel->UnpinAllClicked = {};
    if (_panel->PinActionCommitted == Engine::Callback<>(this, &DebugHolder::UpdatePinnedItems))
        _panel->PinActionCommitted = {};
    _panel->OptionsUpdated.Remove({this, &DebugHolder::OnOptionsUpdated});
}

// ---- Scenes ------------------------------------------------------------------------------------------

void DebugHolder::SetCurrentDebugGroup(Engine::Owned<IDebugOptionsGroup> group) {
    if (_currentDrawer) {
        // The old group must leave the panel before the assignment below gives it up, because the
        // panel finds its options by the group's address.
        _currentDrawer->DeInit();
        _panel->Remove(*_currentDrawer);
    }
    _currentDrawer = std::move(group);
    if (!_currentDrawer) return;
    // Init comes before Add, since Add asks the group for its options at once.
    _currentDrawer->Init();
    _panel->Add(*_currentDrawer);
}

void DebugHolder::OnSceneLoaded(const Scene_LoadCompleted& e) {
    switch (e.SceneType) {
        case SceneType::Start:
            return SetCurrentDebugGroup(Engine::MakeOwned<MainMenuDebugGroup>());
        case SceneType::Kitchen:
            return SetCurrentDebugGroup(Engine::MakeOwned<KitchenDebugGroup>());
        case SceneType::Room:
            return SetCurrentDebugGroup(Engine::MakeOwned<RoomDebugGroup>());
        default:
            return;
    }
}

// Removes the old scene's options, and closes the panel so that the next scene can be seen.
void DebugHolder::OnLoading() {
    SetCurrentDebugGroup({});
    _panel->Close();
}

// ---- Pins --------------------------------------------------------------------------------------------

std::string DebugHolder::PinKey(const DebugOption& option) {
    // Category "Room" and name "Add coins" give "debug_pinned_button_Room_Addcoins". The key
    // depends on the shown name, so a renamed option loses its saved pin.
    return Engine::Replace(Engine::Format(PinButtonsPrefsFormat, option.Category, option.Name), " ", "");
}

// Runs after each change of the list. Pin ignores options that are pinned already and doesn't fire
// OptionsUpdated, so this neither doubles pins nor calls itself again.
void DebugHolder::OnOptionsUpdated() {
    for (const Option& option : _panel->Options())
        if (Storage().GetBool(PinKey(*option))) _panel->Pin(option);
}

void DebugHolder::UpdatePinnedItems() {
    for (const Option& option : _panel->Options()) {
        const std::string key = PinKey(*option);
        const bool isPinned = _panel->IsPinned(option);
        // False is written only over a saved true, so options that were never pinned leave no
        // entry in the storage.
        if (isPinned || Storage().GetBool(key)) Storage().SetBool(key, isPinned);
    }
}

void DebugHolder::UnpinCurrentOptions() {
    // Only options now in the list are reset; the saved pins of other scenes' options stay.
    for (const Option& option : _panel->Options())
        if (const std::string key = PinKey(*option); Storage().GetBool(key)) Storage().SetBool(key, false);
}

// ---- Start -------------------------------------------------------------------------------------------

static void Prepare() {
    DebugOptionsPanel::Instance();
    DebugHolder::Instance();
    ClickSimulator::Instance();
}

// Without an address for the publisher's list of testers, every player of this build is a tester.
static void OnFirstScene() {
    const Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (publisher && Configs::Current().PublisherConfigsAddress.empty()) publisher->IsOpenGM = true;
    GlobalDebugOptions::OnStartup();
}

void BringDebugPanel() {
    DebugPanel::Prepare = &Prepare;
    Engine::Scenes::Current().Loaded.Add([isFirst = true](Engine::Scene&, Engine::LoadMode) mutable {
        // The listener stays registered for later loads, but the exchange lets only the first one
        // through.
        if (std::exchange(isFirst, false)) OnFirstScene();
    });
}

}  // namespace Zadodir
