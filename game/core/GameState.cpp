/*
 * Owns the one game state object and its list of controllers, and passes the host's pause, focus,
 * quit and update events on to them. TryCreateWithDocumentPath makes the instance and then calls
 * Reload, which discards the old controllers, adds new ones and takes the whole list through Init,
 * PostInit, PostLocalLoad and PostLoad, one step at a time. Save requests that come too soon are
 * only counted, and Update, a pause, lost focus or quitting picks them up later. UnsaveGroup and
 * CheatGroup are counted scopes on the state.
 */
#include "game/core/GameState.h"

#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "framework/storage/DeviceStorage.h"
#include "framework/utils/EngineContext.h"
#include "framework/utils/ProjectContext.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/StateData.h"
#include "game/events/AppEvents.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Owned;
using Tarvik::EngineContext;
using Tarvik::Log;

// ---- Groups
// ---------------------------------------------------------------------------------------------------------

UnsaveGroup::UnsaveGroup(Engine::Ref<GameState> owner) : _owner(owner) {
    if (_owner) ++_owner->UnsaveCount;
}

void UnsaveGroup::Dispose() {
    // Emptying _owner first makes a second Dispose do nothing, so a group lowers the count once at
    // most.
    Engine::Ref<GameState> owner = std::exchange(_owner, nullptr);
    // Groups may overlap: with two of them the count goes 2, 1, 0, and only the step to 0 forces a
    // save.
    if (owner && --owner->UnsaveCount == 0) owner->Save(true);
}

CheatGroup::CheatGroup(Engine::Ref<GameState> owner) : _owner(owner) {
    if (_owner) ++_owner->CheatCount;
}

void CheatGroup::Dispose() {
    if (Engine::Ref<GameState> owner = std::exchange(_owner, nullptr)) --owner->CheatCount;
}

// ---- The one instance
// ---------------------------------------------------------------------------------------------------------

static Owned<GameState>& Held() {
    // Made on first use, so it doesn't depend on the order in which the statics of different files
    // are initialised.
    static Owned<GameState> instance;
    return instance;
}

GameState& GameState::Instance() {
    if (!HasInstance()) throw Engine::AbsentReference("GameState");
    return *Held();
}

bool GameState::HasInstance() {
    return Held() != nullptr;
}

void GameState::TryCreate() {
    // An existing instance stays as it is here, whereas TryCreateWithDocumentPath replaces it.
    if (!HasInstance()) TryCreateWithDocumentPath({});
}

void GameState::TryCreateWithDocumentPath(const std::string& documentPath) {
    // The old instance's controllers are reset before it is replaced. The cleanup at the end is
    // registered only if nothing was held, and as it goes through Held() it releases whichever
    // instance is there by then.
    if (HasInstance())
        Held()->Reset();
    else
        Engine::Runtime::Current().AtEnd([] { Held().reset(); });
    // Controllers ask for the instance while they are made and loaded.
    Held() = Engine::MakeOwned<GameState>(documentPath);
    Held()->Reload();
}

GameState::GameState(std::string documentPath) : _documentPath(std::move(documentPath)) {
    NameRecords();
    EngineContext& host = EngineContext::Instance();
    host.OnPause.Subscribe(this, &GameState::OnAppPause);
    host.OnFocus.Subscribe(this, &GameState::OnAppFocus);
    host.OnQuit.Subscribe(this, &GameState::OnAppQuit);
    host.AddUpdateCallback({this, &GameState::Update});
}

GameState::~GameState() = default;

// ---- Controllers
// ---------------------------------------------------------------------------------------------------------

BaseStateController& GameState::At(size_t place) const {
    if (place >= _controllers.size()) throw Engine::AbsentReference("BaseStateController");
    return *_controllers[place].Controller;
}

BaseStateController* GameState::FindController(std::string_view key) const {
    for (const Entry& entry : _controllers)
        if (entry.Key == key) return entry.Controller.get();
    return nullptr;
}

BaseStateController& GameState::Add(std::string key, std::unique_ptr<BaseStateController> controller) {
    // FindController stops at the first match, so a second controller under the same key could not
    // be reached by it.
    if (FindController(key)) throw Engine::Error("Two controllers have the key \"" + key + "\"");
    _controllers.push_back({std::move(key), Owned<BaseStateController>(controller.release())});
    return *_controllers.back().Controller;
}

// One of them may have everything loaded anew; those after it are gone then.
template <class Act>
void GameState::ForEach(const Act& act) {
    // Preload raises _generation, so if it was 3 and act causes a reload, it is now 4 and the loop
    // ends, even where the index would still fit the new list.
    for (size_t i = 0, generation = _generation; i < _controllers.size() && generation == _generation; ++i)
        act(_controllers[i]);
}

template <class Act>
void GameState::ForEachGuarded(const Act& act) {
    ForEach([&](const Entry& entry) {
        // A controller that throws is logged and the ones after it still get their turn.
        try {
            act(*entry.Controller);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
    });
}

void GameState::TryRefreshConfigs() {
    ForEachGuarded([](BaseStateController& controller) { controller.TryRefreshConfig(); });
}

void GameState::Update() {
    ForEachGuarded([](BaseStateController& controller) { controller.Update(); });
    // Makes up for a save that Save put off, once the interval is over.
    if (_saveRequests && Engine::Clock::Current().RealTime() > _lastSaveTime + SaveInterval) Save(true);
}

void GameState::OnAppPause(bool isPaused) {
    ForEachGuarded([&](BaseStateController& controller) { controller.OnAppPause(isPaused); });
    if (!isPaused) return;
    // The controllers were told first, so a save they request while handling the pause is already
    // counted here.
    SaveIfNeeded();
    SaveAndUpload(false);
}

void GameState::OnAppFocus(bool inFocus) {
    ForEachGuarded([&](BaseStateController& controller) { controller.OnAppFocus(inFocus); });
    Tarvik::EventManager::Fire(AppFocusChanged{inFocus});
    if (!inFocus) SaveIfNeeded();
}

void GameState::OnAppQuit() {
    ForEachGuarded([](BaseStateController& controller) { controller.OnAppQuit(); });
    SaveIfNeeded();
    SaveAndUpload(true);
}

// ---- Starting over
// ---------------------------------------------------------------------------------------------------------

void GameState::Reset() {
    // The controllers stay in the list after this; it is Preload that discards them.
    ForEachGuarded([](BaseStateController& controller) { controller.Reset(); });
    _managers.ClearAllManagers();
}

void GameState::Preload() {
    Reset();
    IsFromFuture = false;
    ++_generation;
    _controllers.clear();
    AddControllers();
    ForEachGuarded([](BaseStateController& controller) { controller.Init(); });
    // A separate pass, so that PostInit can turn to other controllers whose Init has already been
    // called. One whose Init threw still gets its PostInit.
    ForEachGuarded([](BaseStateController& controller) { controller.PostInit(); });
}

void GameState::Reload() {
    Preload();
    PostLoad(true);
    // Set between the two passes: PostLocalLoad runs before it, PostLoad after it.
    IsFirstSession = true;
    PostLoad(false);
}

void GameState::PostLoad(bool localSave) {
    ForEachGuarded([&](BaseStateController& controller) {
        localSave ? controller.PostLocalLoad() : controller.PostLoad();
    });
}

// ---- Saving
// ---------------------------------------------------------------------------------------------------------

bool GameState::Save(bool force) {
    // A request in this mode is dropped without being counted; the last UnsaveGroup calls
    // Save(true) when it ends.
    if (IsUnsaveMode()) return false;
    double now = Engine::Clock::Current().RealTime();
    // With the last save at 100 and an interval of, say, 10, a call at 105 is only counted and one
    // at 110 goes through. Force skips the wait.
    if (!force && now < _lastSaveTime + SaveInterval) {
        ++_saveRequests;
        return false;
    }
    _lastSaveTime = now;
    // A count left standing would make Update and SaveIfNeeded call Save again for requests
    // already dealt with.
    _saveRequests = 0;
    return false;
}

bool GameState::SaveIfNeeded() {
    return _saveRequests && Save(true);
}
bool GameState::SaveLocalOnly() {
    return false;
}
void GameState::SaveAndUpload(bool) {}

}  // namespace Zadodir
