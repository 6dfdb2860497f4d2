// One document of the player's progress and its files: itself, the one being written, and the version before.
#pragma once

#include <string>

#include "framework/storage/JsonResults.h"

namespace Zadodir {

struct JsonUtils {
    // From any thread.
    static Tarvik::JsonSaveResult SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                                      const std::string& rootPath);

    // Falls back to the version before, which then takes the place of what can't be used; `usedBackup` tells.
    static Tarvik::JsonLoadResult LoadJsonDocumentFromDirectory(const std::string& name, bool tryToDecode,
                                                                const std::string& rootPath,
                                                                bool isLocalState,
                                                                bool* usedBackup = nullptr);
    // A newer game has written it: it must be left alone.
    static bool IsFromFuture(const Tarvik::JsonLoadResult& result);
    static void RestoreSaveFromBackup(const std::string& name, const std::string& rootPath);
};

}  // namespace Zadodir
