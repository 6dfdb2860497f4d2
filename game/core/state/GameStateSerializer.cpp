#include "game/core/state/GameStateSerializer.h"

#include "engine/core/Text.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Files.h"
#include "framework/app/ProjectContext.h"
#include "framework/storage/FileUtils.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/core/state/JsonUtils.h"
#include "game/core/state/SavingWatch.h"
#include "game/core/state/StateData.h"
#include "game/core/state/StateDataComparator.h"
#include "game/core/version/VersionUtility.h"

namespace Zadodir {

using Engine::FileSystem;
using Tarvik::FileUtils;
using Tarvik::Log;

class GameStateLoadException final : public Tarvik::WrapperException {
public:
    GameStateLoadException(const std::string& name, std::exception_ptr inner)
        : WrapperException("Failed to load state: '" + name + "'.", std::move(inner)) {}
    GameStateLoadException(const std::string& path, const std::string& previousResult,
                           std::exception_ptr inner)
        : WrapperException(Engine::Format("Failed to load state from '{0}', previousSaveResult: '{1}'", path,
                                          previousResult),
                           std::move(inner)) {}
};

class GameStateSaveException final : public Tarvik::WrapperException {
public:
    GameStateSaveException(const std::string& name, std::exception_ptr inner)
        : WrapperException("Failed to save state: '" + name + "'.", std::move(inner)) {}
};

// ---- Files -------------------------------------------------------------------------------------------

static const std::string LatestExt = ".latest", CorruptedExt = ".corrupted";

std::string GameStateSerializer::GetStateName(bool localSave, const std::string& suffix) {
    return (localSave ? "localSave.json" : "save.json") + suffix;
}

void GameStateSerializer::DeleteSaveFiles(const std::string& folder, bool localSave) {
    try {
        for (const std::string& file : FileSystem::Current().Files(folder))
            if (file.starts_with(GetStateName(localSave)))
                FileSystem::Current().Delete(Engine::JoinPath(folder, file));
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
}

// ---- Writing -----------------------------------------------------------------------------------------

static std::shared_ptr<StateData> GenerateStateDataObject(GameState& state, bool localSave) {
    auto data = std::make_shared<StateData>();
    data->ClientVersion = VersionUtility::Client().ClientUniqueVer();
    state.Save(localSave, *data);
    return data;
}

std::string GameStateSerializer::CreateStateString(GameState& state, bool localSave) {
    return GenerateStateDataObject(state, localSave)->CreateJson();
}

bool DocumentWrite::TryReplace(std::string& text) {
    std::lock_guard guard(_lock);
    if (!_text) return false;
    _text = std::move(text);
    return true;
}

std::string DocumentWrite::Begin() {
    std::lock_guard guard(_lock);
    return *std::exchange(_text, std::nullopt);
}

GameStateSerializer::Saved GameStateSerializer::SaveStateWithDocument(
    GameState& state, bool localSave, const std::shared_ptr<DocumentWrite>& last) {
    std::string name = GetStateName(localSave);
    Saved saved;
    std::string text;
    try {
        saved.Document = GenerateStateDataObject(state, localSave);
        text = saved.Document->CreateJson();
    } catch (const std::exception&) {
        Log::TraceException(GameStateSaveException(name, std::current_exception()), true);
        return {};
    }
    if (last && last->TryReplace(text)) {
        saved.Write = last;
        return saved;
    }
    GameStateLogger::OnSaveStarted(name);
    auto write = std::make_shared<DocumentWrite>(name, std::move(text));
    saved.Write = write;
    Engine::FileQueue::Current().Add(
        [write, folder = state.DocumentPath(), encrypt = Configs::Current().EnableEncryptState] {
            write->Failure =
                JsonUtils::SaveTextToDirectory(write->Begin(), write->Name, encrypt, folder).Exception();
            write->IsDone = true;
        });
    return saved;
}

bool GameStateSerializer::Judge(const DocumentWrite& write) {
    SavingWatch::Instance().Note(write.Name, !write.Failure);
    if (!write.Failure) {
        GameStateLogger::OnSaveSuccess(write.Name);
        return true;
    }
    Log::TraceException(GameStateSaveException(write.Name, write.Failure), true);
    GameStateLogger::OnSaveFailed(write.Name, write.Failure);
    return false;
}

// ---- Reading -----------------------------------------------------------------------------------------

// True if the document could be used, or was left alone because a newer game has written it.
static bool LoadStateByName(GameState& state, bool localSave, const std::string& stateName,
                            bool& usedBackup) {
    Tarvik::JsonLoadResult result = JsonUtils::LoadJsonDocumentFromDirectory(
        stateName, Configs::Current().EnableEncryptState, state.DocumentPath(), localSave, &usedBackup);
    bool isFromFuture = JsonUtils::IsFromFuture(result);
    if (!localSave) state.IsFirstSession = !result.Success() && !isFromFuture;
    if (isFromFuture) return state.IsFromFuture = true;
    if (result.Success()) {
        state.Load(localSave, static_cast<const StateData&>(*result.Document));
        return true;
    }
    if (result.Exception())
        Log::TraceException(
            GameStateLoadException(Engine::JoinPath(state.DocumentPath(), stateName),
                                   GameStateLogger::GetPreviousSaveResult(stateName), result.Exception()),
            true);
    return false;
}

GameStateSerializer::Loaded GameStateSerializer::TryLoad(GameState& state, const std::string& suffix) {
    // If a controller can't take its record, neither document is used.
    bool isUsable[2] = {}, isBackup[2] = {}, hasFailed = false;
    for (bool localSave : {true, false}) {
        std::string name = GetStateName(localSave, suffix);
        try {
            isUsable[localSave] = LoadStateByName(state, localSave, name, isBackup[localSave]);
        } catch (const std::exception&) {
            Log::TraceException(GameStateLoadException(name, std::current_exception()), true);
            hasFailed = true;
        }
    }
    // A missing or damaged local document is no failure.
    Loaded loaded{!hasFailed && isUsable[false], isUsable[true], isBackup[false]};
    if (!loaded.Success) return loaded;
    state.PostLoad(true);
    state.PostLoad(false);
    return loaded;
}

void GameStateSerializer::LoadEmptyState(GameState& state) {
    state.PostLoad(true);
    state.IsFirstSession = true;
    state.PostLoad(false);
}

void GameStateSerializer::TrySaveLoadedStates(const GameState& state, const Loaded& loaded) {
    for (bool localSave : {true, false}) {
        bool isGood = loaded.Success && (!localSave || loaded.IsLocalUsable);
        std::string path = Engine::JoinPath(state.DocumentPath(), GetStateName(localSave));
        Engine::FileQueue::Current().Add([path, copy = path + (isGood ? LatestExt : CorruptedExt)] {
            std::string source = path;
            if (!FileSystem::Current().Exists(source)) source += FileUtils::BackupExt;
            if (FileSystem::Current().Exists(source)) FileUtils::Copy(source, copy, true);
        });
    }
}

// ---- Kept aside --------------------------------------------------------------------------------------

static std::vector<std::string> Asides(const GameState& state) {
    std::vector<std::string> names = FileSystem::Current().Files(state.DocumentPath());
    std::erase_if(names, [](const std::string& name) {
        return !name.starts_with(GameStateSerializer::GetStateName(false)) ||
               name.find(JsonUtils::AsideExt) == name.npos;
    });
    return names;
}

void GameStateSerializer::TakeUpAsides(const GameState& state) try {
    const std::vector<std::string> asides = Asides(state);
    if (asides.empty()) return;
    const auto read = [&](const std::string& name) {
        return JsonUtils::LoadJsonDocumentFromDirectory(name, Configs::Current().EnableEncryptState,
                                                        state.DocumentPath(), false);
    };
    Tarvik::JsonLoadResult furthest = read(GetStateName(false));
    if (JsonUtils::IsFromFuture(furthest)) return;
    if (!furthest.Success()) furthest = read(GetStateName(false, LatestExt));
    std::string taken;
    for (const std::string& name : asides) {
        const Tarvik::JsonLoadResult aside = read(name);
        if (!aside.Success() ||
            !StateDataComparator::HasMoreLevels(static_cast<const StateData&>(*aside.Document),
                                                static_cast<const StateData*>(furthest.Document.get())))
            continue;
        furthest = aside;
        taken = name;
    }
    if (taken.empty()) return;
    const std::string path = Engine::JoinPath(state.DocumentPath(), GetStateName(false));
    FileSystem::Current().Replace(path, Engine::JoinPath(state.DocumentPath(), taken),
                                  JsonUtils::FindPlaceAside(path));
} catch (const std::exception& failure) {
    Log::TraceException(failure, true);
}

void GameStateSerializer::DeleteAsides(const GameState& state) {
    for (const std::string& name : Asides(state))
        FileSystem::Current().Delete(Engine::JoinPath(state.DocumentPath(), name));
}

// ---- How the last write went -------------------------------------------------------------------------

static void Note(const std::string& name, const std::string& result) {
    Tarvik::ProjectContextResolver::DeviceStorage().SetString(GameStateLogger::GetSaveResultKey(name),
                                                              result);
}

void GameStateLogger::OnSaveStarted(const std::string& name) {
    Note(name, "started");
}
void GameStateLogger::OnSaveSuccess(const std::string& name) {
    Note(name, "success");
}
void GameStateLogger::OnSaveFailed(const std::string& name, std::exception_ptr exception) {
    try {
        if (exception) std::rethrow_exception(exception);
        Note(name, "null");
    } catch (const std::exception& failure) {
        Note(name, Tarvik::ShortTypeName(typeid(failure)));
    }
}
std::string GameStateLogger::GetPreviousSaveResult(const std::string& name) {
    return Tarvik::ProjectContextResolver::DeviceStorage().GetString(GetSaveResultKey(name), "unknown");
}

}  // namespace Zadodir
