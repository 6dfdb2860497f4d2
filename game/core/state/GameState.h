// The root of the player's state: owns the controllers, calls them every frame, and decides when their records are
// written.
//
//     GameState::Instance().Get<TimeController>().ServerTime()
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BaseStateController;
class GameState;
class DocumentWrite;
class StateData;

// While a group is open, saves are held back. The game is saved when the last open group ends. Changes that belong
// together go into one group, so that a killed game has saved all of them or none:
//
//     UnsaveGroup step;
//     if (!wallet.TrySpendCurrency(CurrencyType::Hard, price, missing, "upgrade")) return false;
//     rewards.ReceiveRewards(items);
//     State->IsTaken = true;
//
// A group must not stay open across a co_await.
class UnsaveGroup {
public:
    UnsaveGroup();  // groups the saves of GameState::Instance(), if there is one
    explicit UnsaveGroup(Engine::Ref<GameState> owner);
    UnsaveGroup(UnsaveGroup&&) = default;
    ~UnsaveGroup() { Dispose(); }
    void Dispose();

private:
    Engine::Ref<GameState> _owner;
};

// Marks changes that are made by a tester. Nothing reads the mark yet.
class CheatGroup {
public:
    explicit CheatGroup(Engine::Ref<GameState> owner);
    CheatGroup(CheatGroup&&) = default;
    ~CheatGroup() { Dispose(); }
    void Dispose();

private:
    Engine::Ref<GameState> _owner;
};

class GameState final : public Engine::Referable {
public:
    // An unforced save is put off if the last save is less than this many seconds of real time ago.
    static constexpr float SaveInterval = 30;

    static GameState& Instance();  // throws if there is none
    static bool HasInstance();
    static void TryCreate();
    // Replaces the present instance, if any. An empty path means FileSystem::PersistentData().
    static void TryCreateWithDocumentPath(const std::string& documentPath);

    explicit GameState(std::string documentPath = {});
    ~GameState() override;

    // ---- Controllers. A controller's constructor can use those that were added before it.
    template <class T>
    T& Get() const {
        return *static_cast<T*>(Find(&ClassOf<T>));
    }
    BaseStateController* FindController(std::string_view key) const;
    // Adds a controller after the others, until the next reload.
    template <class T>
    T& Add(std::string key, std::unique_ptr<T> controller) {
        T& added = *controller;
        Add(std::move(key), &ClassOf<T>, &added, std::move(controller));
        return added;
    }

    // ---- Managers of the present scenes
    Zadodir::ManagerResolver& ManagerResolver() { return _managers; }
    template <class T>
    static Engine::Ref<T> TryGetManager(bool /*traceWarningIfNotFound*/ = false) {
        return FindManager<T>();
    }

    // ---- Saving. The functions return false if a document wasn't queued for writing, or if a write has
    // failed. A failed write is repeated.
    bool Save(bool force);  // `force` ignores SaveInterval
    bool SaveIfNeeded();    // forces a save that was put off
    bool SaveLocalOnly();
    bool SaveGlobalOnly() { return SaveGlobalOnlyWithDocument() != nullptr; }
    std::shared_ptr<const StateData> SaveGlobalOnlyWithDocument();
    void SaveAndUpload(bool important);
    // Calls back when the global document with the present progress is on the disk.
    void WhenSaved(const Engine::Callback<>& action);
    [[nodiscard]] UnsaveGroup BeginGroupSave() { return UnsaveGroup(this); }
    [[nodiscard]] CheatGroup BeginCheatGroup() { return CheatGroup(this); }

    // ---- Starting over
    void Reload();
    // Replaces the progress by a document from elsewhere. Returns false and keeps the present progress if
    // that fails.
    bool ReplaceSave(const StateData& newState);
    // `complete` also deletes the player's logins and the device storage, and clears the publisher's record
    // of the player.
    void ResetGame(bool complete);
    void ResetProfile();           // deletes the saved documents, but not the loaded progress
    std::string GetStateString();  // the text of the global document

    void TryRefreshConfigs();
    void Update();
    void OnAppPause(bool isPaused);
    void OnAppFocus(bool inFocus);
    void OnAppQuit();

    // ---- For GameStateSerializer
    void Load(bool localSave, const StateData& document);
    void PostLoad(bool localSave);
    void Save(bool localSave, StateData& document);

    const std::string& DocumentPath() const { return _documentPath; }
    bool IsUnsaveMode() const { return UnsaveCount > 0; }
    bool IsCheatMode() const { return CheatCount > 0; }

    bool IsFirstSession = false;  // no earlier progress could be loaded
    bool IsFromFuture = false;    // a newer game has written a document, so nothing is saved
    int CheatCount = 0;
    int UnsaveCount = 0;

private:
    // The address of ClassOf<T> identifies the class T. A forward declaration of T is enough.
    template <class T>
    static constexpr char ClassOf = 0;

    struct Entry {
        std::string Key;
        const void* Class;
        void* Self;  // the controller, cast to its own class
        Engine::Owned<BaseStateController> Controller;
    };

    void Reset();
    void AddControllers();
    static void NameRecords();
    void Preload();
    bool TryReload(bool withAsides);
    template <class T>
    void Make(std::string key) {
        Add(std::move(key), std::make_unique<T>(*this));
    }
    void* Find(const void* controllerClass) const;
    void Add(std::string key, const void* controllerClass, void* self,
             std::unique_ptr<BaseStateController> controller);
    template <class Act>
    void ForEach(const Act& act);
    template <class Act>
    void ForEachGuarded(const Act& act);

    void KeepSettings(bool localSave, StateData& document);
    bool SaveBoth(bool important);
    std::shared_ptr<const StateData> Write(bool localSave);
    void Upload(const std::shared_ptr<const StateData>& document, bool important);
    bool JudgeWrites();
    void FinishWrites();

    std::string _documentPath;
    std::vector<Entry> _controllers;
    size_t _generation = 0;  // incremented whenever the controllers are created anew
    Zadodir::ManagerResolver _managers;
    double _lastSaveTime = 0;
    int _saveRequests = 0;
    bool _isSaveUrgent = false;  // a save waits until earlier writes have finished
    std::vector<std::shared_ptr<DocumentWrite>> _writes;
    struct SavedAction {
        Engine::Callback<> Action;
        std::shared_ptr<DocumentWrite> Write;  // the write to wait for; null until one is queued
    };
    std::vector<SavedAction> _savedActions;
};

}  // namespace Zadodir
