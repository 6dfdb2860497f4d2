// Writes and reads the player's two documents for GameState: "save.json", which is also uploaded, and
// "localSave.json", which stays on the device.
#pragma once

#include <atomic>
#include <exception>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

namespace Zadodir {

class GameState;
class StateData;

// A document on its way to the disk. While it waits there, a newer text can take the place of its own.
class DocumentWrite {
public:
    DocumentWrite(std::string name, std::string text) : Name(std::move(name)), _text(std::move(text)) {}

    const std::string Name;
    std::exception_ptr Failure;
    std::atomic<bool> IsDone = false;  // the last to be set, by the thread that writes

    bool TryReplace(std::string& text);  // false, and nothing happens, once it has begun
    std::string Begin();

private:
    std::mutex _lock;
    std::optional<std::string> _text;
};

class GameStateSerializer {
public:
    struct Saved {
        std::shared_ptr<DocumentWrite> Write;  // absent when the document could not even be made
        std::shared_ptr<const StateData> Document;
    };
    // The text is made now, the file a little later: with `last`, the last write of this document, if that has not
    // begun yet.
    static Saved SaveStateWithDocument(GameState& state, bool localSave,
                                       const std::shared_ptr<DocumentWrite>& last);
    // Notes and reports the outcome of a write that is done; answers whether it went well.
    static bool Judge(const DocumentWrite& write);
    static std::string CreateStateString(GameState& state, bool localSave = false);

    struct Loaded {
        bool Success = false;
        bool IsLocalUsable = false;
        bool IsFromBackup = false;  // the global document is the version before
    };
    // The suffix names the copies: empty or ".latest".
    static Loaded TryLoad(GameState& state, const std::string& suffix);
    static void LoadEmptyState(GameState& state);
    // Keeps a copy of what could be loaded, and one of what could not.
    static void TrySaveLoadedStates(const GameState& state, const Loaded& loaded);

    // What couldn't be read when the game was started before goes on now, unless the game begun since has come as far;
    // that one is kept aside instead.
    static void TakeUpAsides(const GameState& state);
    static void DeleteAsides(const GameState& state);

    static void DeleteSaveFiles(const std::string& folder, bool localSave);  // with all copies
    static std::string GetStateName(bool localSave, const std::string& suffix = {});
};

// Keeps on the device how the last write of each document went: "started", "success" or the failure's class.
// A game that died while writing leaves "started".
struct GameStateLogger {
    static void OnSaveStarted(const std::string& name);
    static void OnSaveSuccess(const std::string& name);
    static void OnSaveFailed(const std::string& name, std::exception_ptr exception);
    static std::string GetPreviousSaveResult(const std::string& name);  // "unknown" before the first write
    static std::string GetSaveResultKey(const std::string& name) { return name + "_latest_result"; }
};

}  // namespace Zadodir
