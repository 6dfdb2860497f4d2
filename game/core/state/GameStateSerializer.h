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

// One write of a document. Until it begins, a newer text can replace the old one.
class DocumentWrite {
public:
    DocumentWrite(std::string name, std::string text) : Name(std::move(name)), _text(std::move(text)) {}

    const std::string Name;
    std::exception_ptr Failure;
    std::atomic<bool> IsDone = false;  // set by the writing thread, after `Failure`

    bool TryReplace(std::string& text);  // false once the writing has begun; changes nothing then
    std::string Begin();

private:
    std::mutex _lock;
    std::optional<std::string> _text;
};

class GameStateSerializer {
public:
    struct Saved {
        std::shared_ptr<DocumentWrite> Write;  // null when the document could not be made
        std::shared_ptr<const StateData> Document;
    };
    // Makes the text now and queues it for writing. `last` is the previous write of this document: if it has
    // not begun yet, it takes the new text.
    static Saved SaveStateWithDocument(GameState& state, bool localSave,
                                       const std::shared_ptr<DocumentWrite>& last);
    // Records and reports the outcome of a finished write. Returns true if it succeeded.
    static bool Judge(const DocumentWrite& write);
    static std::string CreateStateString(GameState& state, bool localSave = false);

    struct Loaded {
        bool Success = false;
        bool IsLocalUsable = false;
        bool IsFromBackup = false;  // the global document is the previous version
    };
    // The suffix selects the files: empty for the documents, ".latest" for their copies.
    static Loaded TryLoad(GameState& state, const std::string& suffix);
    static void LoadEmptyState(GameState& state);
    // Copies the documents to ".latest", or to ".corrupted" if loading has failed.
    static void TrySaveLoadedStates(const GameState& state, const Loaded& loaded);

    // If a document that was moved aside can be read now and has more finished levels than "save.json", the
    // two change places.
    static void TakeUpAsides(const GameState& state);
    static void DeleteAsides(const GameState& state);

    static void DeleteSaveFiles(const std::string& folder, bool localSave);  // also deletes their copies
    static std::string GetStateName(bool localSave, const std::string& suffix = {});
};

// Notes on the device how the last write of each document went: "started", "success" or the failure's class.
struct GameStateLogger {
    static void OnSaveStarted(const std::string& name);
    static void OnSaveSuccess(const std::string& name);
    static void OnSaveFailed(const std::string& name, std::exception_ptr exception);
    static std::string GetPreviousSaveResult(const std::string& name);  // "unknown" if nothing was noted
    static std::string GetSaveResultKey(const std::string& name) { return name + "_latest_result"; }
};

}  // namespace Zadodir
