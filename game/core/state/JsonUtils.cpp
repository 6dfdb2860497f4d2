#include "game/core/state/JsonUtils.h"

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "framework/logger/Log.h"
#include "framework/storage/FileUtils.h"
#include "framework/storage/XmlUtils.h"
#include "framework/utils/EncodingUtils.h"
#include "framework/utils/HashUtils.h"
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

// ---- The checksum, which is the document's last member

static constexpr std::string_view ChecksumKey = ",\n  \"checksum\": ", End = "\n}";

static void AddChecksum(std::string& text) {
    if (!text.ends_with(End)) return;
    text.resize(text.size() - End.size());
    const uint32_t checksum = Tarvik::HashUtils::Crc32String(text);
    text.append(ChecksumKey).append(Engine::ToText(checksum)).append(End);
}

// Throws when the checksum is wrong, but not when there is none.
static void CompareChecksum(std::string_view text, std::string_view path) {
    const size_t key = text.rfind(ChecksumKey);
    if (key == text.npos || !text.ends_with(End)) return;
    std::string_view value = text.substr(key + ChecksumKey.size());
    value.remove_suffix(End.size());
    uint32_t expected = 0;
    if (!Engine::TryParse(value, expected)) return;
    const uint32_t actual = Tarvik::HashUtils::Crc32String(text.substr(0, key));
    if (actual != expected) throw Tarvik::Crc32MismatchException(expected, actual, path, text);
}

// ---- Files -------------------------------------------------------------------------------------------

JsonSaveResult JsonUtils::SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                              const std::string& rootPath) {
    AddChecksum(text);
    std::exception_ptr failure =
        FileUtils::SaveDocument(Engine::JoinPath(rootPath, name), std::move(text), encrypt, true);
    return failure ? JsonSaveResult::Failed(failure) : JsonSaveResult::Saved();
}

static JsonLoadResult TextToStateData(const std::string& text, bool isLocalState) {
    if (!Tarvik::LibraryJsonUtils::IsValidJson(text)) return JsonLoadResult::Failed(nullptr);
    try {
        return JsonLoadResult::Loaded(StateData::CreateFromJson(text, false, isLocalState));
    } catch (const JsonStateException& rejected) {
        // The player must be told to update.
        if (rejected.LoadResult == StateCheckResult::SaveFromFuture)
            GameState::Instance().Get<VersionController>().SetForceDeprecatedFlag(true);
        return JsonLoadResult::Invalid(std::current_exception());
    } catch (const Tarvik::WrapperException&) {
        return JsonLoadResult::Failed(std::current_exception());
    } catch (const std::exception&) {
        return JsonLoadResult::Invalid(std::current_exception());
    }
}

std::string JsonUtils::FindPlaceAside(const std::string& path) {
    std::string aside;
    for (int number = 1; aside.empty() || FileSystem::Current().Exists(aside); ++number)
        aside = path + std::string(AsideExt) + std::to_string(number);
    return aside;
}

static void MoveAside(const std::string& path) {
    try {
        FileSystem::Current().Move(path, JsonUtils::FindPlaceAside(path));
    } catch (const Engine::FileError& failure) {
        Tarvik::Log::TraceException(failure, true);
    }
}

static JsonLoadResult LoadFile(const std::string& path, bool tryToDecode, bool isLocalState) {
    std::string text;
    try {
        if (!FileSystem::Current().Exists(path)) return JsonLoadResult::NotFound(nullptr);
        text = FileSystem::Current().Read(path);
    } catch (const Engine::FileError&) {
        JsonLoadResult result = JsonLoadResult::Failed(std::current_exception());
        if (path.find(JsonUtils::AsideExt) == path.npos) MoveAside(path);
        return result;
    }
    text = EncodingUtils::TryToDecodeStringFromBase64(std::move(text), path, tryToDecode);
    try {
        CompareChecksum(text, path);
    } catch (const Tarvik::Crc32MismatchException&) {
        return JsonLoadResult::Failed(std::current_exception());
    }
    return TextToStateData(text, isLocalState);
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
    if (backup.Success()) FileUtils::RestoreFromBackup(path);
    return backup;
}

}  // namespace Zadodir
