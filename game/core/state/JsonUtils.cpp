#include "game/core/state/JsonUtils.h"

#include "engine/platform/Files.h"
#include "framework/storage/FileUtils.h"
#include "framework/utils/EncodingUtils.h"
#include "framework/utils/JsonSerializer.h"
#include "game/core/state/GameState.h"
#include "game/core/state/StateData.h"
#include "game/core/version/VersionController.h"

namespace Zadodir {

using Engine::FileSystem;
using Tarvik::EncodingUtils;
using Tarvik::FileUtils;
using Tarvik::JsonLoadResult;
using Tarvik::JsonLoadResultType;
using Tarvik::JsonSaveResult;

JsonSaveResult JsonUtils::SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                              const std::string& rootPath) {
    std::exception_ptr failure =
        FileUtils::SaveDocument(Engine::JoinPath(rootPath, name), std::move(text), encrypt, true);
    return failure ? JsonSaveResult::Failed(failure) : JsonSaveResult::Saved();
}

static JsonLoadResult TextToStateData(const std::string& text, bool isLocalState) {
    if (!Tarvik::LibraryJsonUtils::IsValidJson(text)) return JsonLoadResult::Failed(nullptr);
    try {
        return JsonLoadResult::Loaded(StateData::CreateFromJson(text, false, isLocalState));
    } catch (const JsonStateException& rejected) {
        // Somebody has to tell the player to update.
        if (rejected.LoadResult == StateCheckResult::SaveFromFuture)
            GameState::Instance().VersionController().SetForceDeprecatedFlag(true);
        return JsonLoadResult::Invalid(std::current_exception());
    } catch (const Tarvik::WrapperException&) {
        return JsonLoadResult::Failed(std::current_exception());
    } catch (const std::exception&) {
        return JsonLoadResult::Invalid(std::current_exception());
    }
}

static JsonLoadResult LoadFile(const std::string& path, bool tryToDecode, bool isLocalState) {
    try {
        if (!FileSystem::Current().Exists(path)) return JsonLoadResult::NotFound(nullptr);
        std::string text = FileSystem::Current().Read(path);
        return TextToStateData(EncodingUtils::TryToDecodeStringFromBase64(text, path, tryToDecode),
                               isLocalState);
    } catch (const Engine::FileError&) {
        return JsonLoadResult::Failed(std::current_exception());
    }
}

bool JsonUtils::IsFromFuture(const JsonLoadResult& result) {
    try {
        if (result.Exception()) std::rethrow_exception(result.Exception());
    } catch (const JsonStateException& rejected) {
        return rejected.LoadResult == StateCheckResult::SaveFromFuture;
    } catch (...) {
    }
    return false;
}

JsonLoadResult JsonUtils::LoadJsonDocumentFromDirectory(const std::string& name, bool tryToDecode,
                                                        const std::string& rootPath, bool isLocalState,
                                                        bool* usedBackup) {
    std::string path = Engine::JoinPath(rootPath, name);
    JsonLoadResult result = LoadFile(path, tryToDecode, isLocalState);
    if (result.Success() || IsFromFuture(result)) return result;

    JsonLoadResult backup = LoadFile(path + std::string(FileUtils::BackupExt), tryToDecode, isLocalState);
    if (backup.Type == JsonLoadResultType::NotFound) return result;
    if (usedBackup) *usedBackup = true;
    if (backup.Success()) RestoreSaveFromBackup(name, rootPath);
    return backup;
}

void JsonUtils::RestoreSaveFromBackup(const std::string& name, const std::string& rootPath) {
    FileUtils::RestoreFromBackup(Engine::JoinPath(rootPath, name));
}

}  // namespace Zadodir
