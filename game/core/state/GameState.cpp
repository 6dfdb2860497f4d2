#include "game/core/state/GameState.h"

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "framework/app/EngineContext.h"
#include "framework/app/ProjectContext.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/storage/CredentialStorage.h"
#include "framework/storage/DeviceStorage.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/state/GameStateSerializer.h"
#include "game/core/state/JsonUtils.h"
#include "game/core/state/StateData.h"
#include "game/messages/AppEvents.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::FileSystem;
using Engine::Owned;
using Tarvik::EngineContext;
using Tarvik::Log;

// ---- Groups ------------------------------------------------------------------------------------------

UnsaveGroup::UnsaveGroup()
    : UnsaveGroup(GameState::HasInstance() ? Engine::Ref<GameState>(&GameState::Instance()) : nullptr) {}

UnsaveGroup::UnsaveGroup(Engine::Ref<GameState> owner) : _owner(owner) {
    if (_owner) ++_owner->UnsaveCount;
}

void UnsaveGroup::Dispose() {
    Engine::Ref<GameState> owner = std::exchange(_owner, nullptr);
    if (!owner || --owner->UnsaveCount > 0) return;
    try {
        owner->Save(true);
    } catch (const std::exception& failure) {  // the destructor calls Dispose and must not throw
        Log::TraceException(failure, true);
    }
}

CheatGroup::CheatGroup(Engine::Ref<GameState> owner) : _owner(owner) {
    if (_owner) ++_owner->CheatCount;
}

void CheatGroup::Dispose() {
    if (Engine::Ref<GameState> owner = std::exchange(_owner, nullptr)) --owner->CheatCount;
}

// ---- The one instance --------------------------------------------------------------------------------

static Owned<GameState>& Held() {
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

ManagerResolver* PresentManagers() {
    return GameState::HasInstance() ? &GameState::Instance().ManagerResolver() : nullptr;
}

void GameState::TryCreate() {
    if (!HasInstance()) TryCreateWithDocumentPath({});
}

void GameState::TryCreateWithDocumentPath(const std::string& documentPath) {
    if (HasInstance())
        Held()->Reset();
    else
        Engine::Runtime::Current().AtEnd([] { Held().reset(); });
    // Reload already needs GameState::Instance().
    Held() = Engine::MakeOwned<GameState>(documentPath);
    Held()->Reload();
}

GameState::GameState(std::string documentPath)
    : _documentPath(documentPath.empty() ? FileSystem::Current().PersistentData() : std::move(documentPath)) {
    NameRecords();
    EngineContext& host = EngineContext::Instance();
    host.OnPause.Subscribe(this, &GameState::OnAppPause);
    host.OnFocus.Subscribe(this, &GameState::OnAppFocus);
    host.OnQuit.Subscribe(this, &GameState::OnAppQuit);
    host.AddUpdateCallback({this, &GameState::Update});
}

GameState::~GameState() = default;

// ---- Controllers -------------------------------------------------------------------------------------

void* GameState::Find(const void* controllerClass) const {
    for (const Entry& entry : _controllers)
        if (entry.Class == controllerClass) return entry.Self;
    throw Engine::AbsentReference("BaseStateController");
}

BaseStateController* GameState::FindController(std::string_view key) const {
    for (const Entry& entry : _controllers)
        if (entry.Key == key) return entry.Controller.get();
    return nullptr;
}

void GameState::Add(std::string key, const void* controllerClass, void* self,
                    std::unique_ptr<BaseStateController> controller) {
    if (FindController(key)) throw Engine::Error("Two controllers have the key \"" + key + "\"");
    _controllers.push_back(
        {std::move(key), controllerClass, self, Owned<BaseStateController>(controller.release())});
}

// Stops when a controller reloads the game, as the list of controllers is replaced then.
template <class Act>
void GameState::ForEach(const Act& act) {
    for (size_t i = 0, generation = _generation; i < _controllers.size() && generation == _generation; ++i)
        act(_controllers[i]);
}

template <class Act>
void GameState::ForEachGuarded(const Act& act) {
    ForEach([&](const Entry& entry) {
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
    JudgeWrites();
    bool isTime = _isSaveUrgent || Engine::Clock::Current().RealTime() > _lastSaveTime + SaveInterval;
    if (_saveRequests && isTime) Save(true);
}

void GameState::OnAppPause(bool isPaused) {
    ForEachGuarded([&](BaseStateController& controller) { controller.OnAppPause(isPaused); });
    if (!isPaused) return;
    FinishWrites();
    SaveIfNeeded();
    SaveAndUpload(false);
    FinishWrites();  // the system may end a paused game without notice
}

void GameState::OnAppFocus(bool inFocus) {
    ForEachGuarded([&](BaseStateController& controller) { controller.OnAppFocus(inFocus); });
    Tarvik::EventManager::Fire(AppFocusChanged{inFocus});
    if (!inFocus) SaveIfNeeded();
}

void GameState::OnAppQuit() {
    ForEachGuarded([](BaseStateController& controller) { controller.OnAppQuit(); });
    FinishWrites();
    if (!_saveRequests || !SaveBoth(true)) SaveAndUpload(true);
    FinishWrites();
}

// ---- Starting over -----------------------------------------------------------------------------------

void GameState::Reset() {
    ForEachGuarded([](BaseStateController& controller) { controller.Reset(); });
    _managers.ClearAllManagers();
}

void GameState::Preload() {
    Reset();
    IsFromFuture = false;
    ++_generation;
    _savedActions.clear();  // the progress that these callbacks wait for is given up
    _controllers.clear();
    AddControllers();
    ForEachGuarded([](BaseStateController& controller) { controller.Init(); });
    ForEachGuarded([](BaseStateController& controller) { controller.PostInit(); });
}

void GameState::Reload() {
    TryReload(true);
}

// Returns true only if "save.json" itself was loaded.
bool GameState::TryReload(bool withAsides) {
    FinishWrites();
    Preload();
    if (withAsides) GameStateSerializer::TakeUpAsides(*this);
    GameStateSerializer::Loaded loaded = GameStateSerializer::TryLoad(*this, "");
    GameStateSerializer::TrySaveLoadedStates(*this, loaded);
    if (loaded.Success) return !loaded.IsFromBackup && !IsFromFuture;

    Preload();
    if (GameStateSerializer::TryLoad(*this, ".latest").Success) return false;

    Preload();
    GameStateSerializer::LoadEmptyState(*this);
    return false;
}

// The settings of language, sound, vibration and notifications belong to the device, so they are kept when
// the progress is replaced.
void GameState::KeepSettings(bool localSave, StateData& document) {
    StateData present;
    Save(localSave, present);
    for (const char* controller : {"locale", "sound", "vibration", "notifications"})
        if (const std::shared_ptr<BaseState>* record = present.ControllerStates.Find(controller))
            document.ControllerStates.Set(controller, *record);
}

bool GameState::ReplaceSave(const StateData& newState) {
    if (IsFromFuture) return false;
    auto put = [this](const std::string& text, bool localSave) {
        const std::string name = GameStateSerializer::GetStateName(localSave);
        if (auto written = JsonUtils::SaveTextToDirectory(text, name, false, _documentPath);
            !written.Success())
            std::rethrow_exception(written.Exception());
    };
    // `global` and `local` keep the present progress in case the new document can't be used.
    std::string global, local;
    try {
        StateData next = newState, settings;
        KeepSettings(false, next);
        KeepSettings(true, settings);
        const std::string text = next.CreateJson();
        StateData::CreateFromJson(text, false, false);
        global = GameStateSerializer::CreateStateString(*this, false);
        local = GameStateSerializer::CreateStateString(*this, true);
        FinishWrites();
        put(text, false);
        GameStateSerializer::DeleteSaveFiles(_documentPath, true);
        put(settings.CreateJson(), true);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        Save(true);
        return false;
    }
    if (TryReload(false)) {
        GameStateSerializer::DeleteAsides(*this);  // the documents kept aside may belong to another player
        return true;
    }

    try {
        put(global, false);
        put(local, true);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    TryReload(false);
    return false;
}

void GameState::ResetGame(bool complete) {
    ResetProfile();
    if (complete) {
        Engine::Ref<VelkManager> publisher = VelkManager::Instance();
        std::string loginId = publisher ? publisher->LoginId() : "";  // read before the storage is deleted
        Tarvik::CredentialStorage::DeleteAll();
        // The device storage is deleted after the documents and the logins: the note that a reset is due is
        // in there, and makes the game repeat a reset during which it was killed.
        Tarvik::ProjectContextResolver::DeviceStorage().DeleteAll();
        if (Tarvik::IConfigsLoader::Exists()) {  // makes the game read all configs anew
            Tarvik::IConfigsLoader::Current().ClearEmbeddedConfigs();
            Tarvik::IConfigsLoader::Current().ClearSavedConfigs();
        }
        if (publisher) publisher->ResetGame(loginId);
    }
    Reload();
    Save(true);
}

void GameState::ResetProfile() {
    FinishWrites();
    GameStateSerializer::DeleteSaveFiles(_documentPath, true);
    GameStateSerializer::DeleteSaveFiles(_documentPath, false);
}

std::string GameState::GetStateString() {
    return GameStateSerializer::CreateStateString(*this);
}

void GameState::Load(bool localSave, const StateData& document) {
    ForEach([&](const Entry& entry) {
        const std::shared_ptr<BaseState>* record = document.ControllerStates.Find(entry.Key);
        if (!record) return;
        localSave ? entry.Controller->LocalLoad(*record) : entry.Controller->Load(*record);
    });
}

void GameState::PostLoad(bool localSave) {
    ForEachGuarded([&](BaseStateController& controller) {
        localSave ? controller.PostLocalLoad() : controller.PostLoad();
    });
}

// ---- Saving ------------------------------------------------------------------------------------------

void GameState::Save(bool localSave, StateData& document) {
    ForEach([&](const Entry& entry) {
        std::shared_ptr<BaseState> record =
            localSave ? entry.Controller->LocalSave() : entry.Controller->Save();
        if (record) document.ControllerStates.Set(entry.Key, std::move(record));
    });
}

bool GameState::Save(bool force) {
    if (IsUnsaveMode()) return false;
    JudgeWrites();
    bool isEarly = Engine::Clock::Current().RealTime() < _lastSaveTime + SaveInterval;
    if (!force && isEarly) {
        ++_saveRequests;
        return false;
    }
    // If earlier writes are under way, Update repeats this save when they have finished.
    if (!_writes.empty()) {
        ++_saveRequests;
        _isSaveUrgent = true;
        return false;
    }
    return SaveBoth(false);
}

bool GameState::SaveIfNeeded() {
    return _saveRequests && Save(true);
}

bool GameState::SaveBoth(bool important) {
    _lastSaveTime = Engine::Clock::Current().RealTime();
    _saveRequests = 0;
    _isSaveUrgent = false;
    std::shared_ptr<const StateData> document = Write(false);
    bool isWritten = Write(true) && document;
    if (document && (important || Get<PlayerStateController>().IsAllowedByTime()))
        Upload(document, important);
    return isWritten;
}

bool GameState::SaveLocalOnly() {
    return Write(true) != nullptr;
}

std::shared_ptr<const StateData> GameState::SaveGlobalOnlyWithDocument() {
    return Write(false);
}

void GameState::SaveAndUpload(bool important) {
    if (!important && !Get<PlayerStateController>().IsAllowedByTime()) return;
    if (std::shared_ptr<const StateData> document = Write(false)) Upload(document, important);
}

void GameState::Upload(const std::shared_ptr<const StateData>& document, bool important) {
    if (Get<PlayerStateController>().IsInProgress()) return;
    Engine::Console::Log(important ? "Important progress goes to the cloud" : "Progress goes to the cloud");
    Get<PlayerStateController>().Upload(document, important, false);
}

// Queues the document for writing. Returns null if it wasn't queued, or if a write has just failed.
std::shared_ptr<const StateData> GameState::Write(bool localSave) {
    if (IsFromFuture || IsUnsaveMode()) return nullptr;
    std::shared_ptr<DocumentWrite> last;
    for (const std::shared_ptr<DocumentWrite>& write : _writes)
        if (write->Name == GameStateSerializer::GetStateName(localSave)) last = write;
    GameStateSerializer::Saved saved = GameStateSerializer::SaveStateWithDocument(*this, localSave, last);
    if (!saved.Write) {
        ++_saveRequests;  // Update tries the save again
        return nullptr;
    }
    if (saved.Write != last) _writes.push_back(saved.Write);
    if (!localSave)
        for (SavedAction& each : _savedActions)
            if (!each.Write) each.Write = saved.Write;
    return JudgeWrites() ? saved.Document : nullptr;
}

void GameState::WhenSaved(const Engine::Callback<>& action) {
    _savedActions.push_back({action, nullptr});
    Write(false);
}

// Handles the writes that have finished since the last call. Returns false if one has failed; the save is then tried
// again.
bool GameState::JudgeWrites() {
    bool isGood = true;
    std::vector<SavedAction> due;
    std::erase_if(_writes, [&](const std::shared_ptr<DocumentWrite>& write) {
        if (!write->IsDone) return false;
        const bool isWritten = GameStateSerializer::Judge(*write);
        isGood &= isWritten;
        std::erase_if(_savedActions, [&](SavedAction& each) {
            if (each.Write != write) return false;
            each.Write = nullptr;
            if (isWritten) due.push_back(each);
            return isWritten;
        });
        return true;
    });
    if (!isGood) _saveRequests = std::max(_saveRequests, 1);
    for (const SavedAction& each : due) try {
            each.Action();
        } catch (const std::exception& failure) {
            Tarvik::Log::TraceException(failure, true);
        }
    return isGood;
}

void GameState::FinishWrites() {
    Engine::FileQueue::Current().Finish();
    JudgeWrites();
}

}  // namespace Zadodir
