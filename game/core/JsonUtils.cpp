/*
 * Writes text files, optionally as Base64, and reads state documents back, with a backup copy to
 * fall back on. LoadJsonDocumentFromDirectory sends the main file through LoadFile, which reads
 * and decodes it and leaves the parsing to TextToStateData. If that fails, the backup goes the
 * same way and, once loaded, is copied over the main file. Failures of reading and parsing are
 * handed on as results that carry the exception.
 */
#include "game/core/JsonUtils.h"

#include "engine/platform/Files.h"
#include "framework/storage/FileUtils.h"
#include "framework/utils/EncodingUtils.h"
#include "game/core/GameState.h"
#include "game/core/StateData.h"
#include "game/core/VersionController.h"

namespace Zadodir {

using Engine::FileSystem;
using Tarvik::EncodingUtils;
using Tarvik::FileUtils;
using Tarvik::JsonLoadResult;
using Tarvik::JsonLoadResultType;
using Tarvik::JsonSaveResult;
using Tarvik::Log;

class BackupRestoreException final : public Tarvik::WrapperException {
public:
    BackupRestoreException(const std::string& dstPath, const std::string& backupPath,
                           std::exception_ptr inner)
        : WrapperException("Failed to restore to '" + dstPath + "' from '" + backupPath + "'.",
                           std::move(inner)) {}
};

JsonSaveResult JsonUtils::SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                              const std::string& rootPath) {
    std::string path = Engine::JoinPath(rootPath, name);
    if (encrypt) text = EncodingUtils::StringToBase64(text);
    try {
        FileUtils::WriteAllText(path, text, true);
        return JsonSaveResult::Saved();
    } catch (const std::exception&) {
        // The size is that of the text as it was to be written: with encryption on, 300 bytes of
        // JSON count as 400 in Base64.
        return JsonSaveResult::Failed(
            Tarvik::IOExceptionFilter::Handle(path, int64_t(text.size()), std::current_exception()));
    }
}

static JsonLoadResult TextToStateData(const std::string& text, bool isLocalState) {
    // Only the first and last characters are compared, without trimming: "{}" passes, while empty
    // text or "{} " with a space after it doesn't.
    bool isJson =
        (text.starts_with('{') && text.ends_with('}')) || (text.starts_with('[') && text.ends_with(']'));
    if (!isJson) return JsonLoadResult::Failed(nullptr);
    // The first handler that fits is taken, so the broad std::exception has to stay last.
    try {
        return JsonLoadResult::Loaded(StateData::CreateFromJson(text, false, isLocalState));
    } catch (const JsonStateException& rejected) {
        // Somebody has to tell the player to update.
        if (rejected.LoadResult == StateCheckResult::SaveFromFuture)
            GameState::Instance().VersionController().SetForceDeprecatedFlag(true);
        // The exception goes along in the result because IsFromFuture reads the reason from it
        // later.
        return JsonLoadResult::Invalid(std::current_exception());
    } catch (const Tarvik::WrapperException&) {
        return JsonLoadResult::Failed(std::current_exception());
    } catch (const std::exception&) {
        return JsonLoadResult::Invalid(std::current_exception());
    }
}

static JsonLoadResult LoadFile(const std::string& path, bool tryToDecode, bool isLocalState) {
    try {
        // Kept apart from Failed, since the loader below decides by NotFound whether there is a
        // backup at all.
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
        // An exception_ptr can't be looked into directly, so it is thrown again and caught by
        // type. A result without an exception, or with one of another type, counts as not from the
        // future.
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
    // Going on to the backup here could copy older progress over that of a newer game.
    if (result.Success() || IsFromFuture(result)) return result;

    JsonLoadResult backup = LoadFile(path + std::string(FileUtils::BackupExt), tryToDecode, isLocalState);
    // Without a backup the caller gets the first result, which tells what was wrong with the main
    // file.
    if (backup.Type == JsonLoadResultType::NotFound) return result;
    // Set even if the backup then fails to load, and left untouched otherwise, so the caller has
    // to give it a starting value.
    if (usedBackup) *usedBackup = true;
    if (backup.Success()) RestoreSaveFromBackup(name, rootPath);
    return backup;
}

void JsonUtils::RestoreSaveFromBackup(const std::string& name, const std::string& rootPath) {
    std::string path = Engine::JoinPath(rootPath, name), backup = path + std::string(FileUtils::BackupExt);
    try {
        FileSystem::Current().Copy(backup, path);
    } catch (const std::exception&) {
        // Logging is enough, since the caller already holds the state loaded from the backup.
        Log::TraceException(BackupRestoreException(path, backup, std::current_exception()), false);
    }
}

}  // namespace Zadodir
