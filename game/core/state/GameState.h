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

// Saves once, at its end, for all changes that are made while it is open. Changes that belong together go into one
// group, so that a killed game has saved all of them or none:
//
//     UnsaveGroup step;
//     if (!wallet.TrySpendCurrency(CurrencyType::Hard, price, missing, "upgrade")) return false;
//     rewards.ReceiveRewards(items);
//     State->IsTaken = true;
//
// The group is a local variable and must not stay open across a co_await.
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
    // An unforced save waits until this many seconds of real time have passed since the last save.
    static constexpr float SaveInterval = 30;

    static GameState& Instance();  // throws before the first TryCreate
    static bool HasInstance();
    static void TryCreate();
    // Replaces the current instance by one whose documents are in `documentPath`. An empty path stands for
    // the folder of the player's saves.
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

    // ---- Saving. The functions return false if nothing was queued for writing, or if an earlier write has
    // failed. Files are written a little later, and a failed write is repeated.
    bool Save(bool force);  // unforced, the save may wait for up to SaveInterval
    bool SaveIfNeeded();    // saves now if a save was put off
    bool SaveLocalOnly();
    bool SaveGlobalOnly() { return SaveGlobalOnlyWithDocument() != nullptr; }
    // Returns the saved global document for the upload to the cloud, or null if it wasn't saved.
    std::shared_ptr<const StateData> SaveGlobalOnlyWithDocument();
    void SaveAndUpload(bool important);
    // Calls back when the global document with the present progress is on the disk.
    void WhenSaved(const Engine::Callback<>& action);
    [[nodiscard]] UnsaveGroup BeginGroupSave() { return UnsaveGroup(this); }
    [[nodiscard]] CheatGroup BeginCheatGroup() { return CheatGroup(this); }

    // ---- Starting over
    void Reload();
    // Replaces the progress by a document from elsewhere. Returns false and keeps the present progress if the document
    // can't be used.
    bool ReplaceSave(const StateData& newState);
    // `complete` also deletes the player's logins and the device storage.
    void ResetGame(bool complete);
    void ResetProfile();           // deletes only the documents
    std::string GetStateString();  // the global document as it would be written now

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

    bool IsFirstSession = false;  // no earlier progress was found
    bool IsFromFuture = false;    // a newer game has written the progress: it is neither used nor overwritten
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
    bool _isSaveUrgent = false;  // saves as soon as the last write has finished
    std::vector<std::shared_ptr<DocumentWrite>> _writes;
    struct SavedAction {
        Engine::Callback<> Action;
        std::shared_ptr<DocumentWrite> Write;  // null while the document isn't being written
    };
    std::vector<SavedAction> _savedActions;
};

}  // namespace Zadodir
