// Writes and reads the files of the player's progress: each document, and the backup of its previous version.
#pragma once

#include <string>

#include "framework/storage/JsonResults.h"

namespace Zadodir {

struct JsonUtils {
    // Can be called from any thread. Adds a checksum as the text's last member.
    static Tarvik::JsonSaveResult SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                                      const std::string& rootPath);

    // If loading fails and there is a backup of the previous version, loads that and sets `usedBackup`. A
    // file that can't be read is moved aside, as it may be readable later.
    static Tarvik::JsonLoadResult LoadJsonDocumentFromDirectory(const std::string& name, bool tryToDecode,
                                                                const std::string& rootPath,
                                                                bool isLocalState,
                                                                bool* usedBackup = nullptr);
    // True if the document comes from a newer game and can't be used by this one.
    static bool IsFromFuture(const Tarvik::JsonLoadResult& result);
    // Extension of files that are moved aside; a number follows.
    static constexpr std::string_view AsideExt = ".unreadable";
    static std::string FindPlaceAside(const std::string& path);
};

}  // namespace Zadodir
