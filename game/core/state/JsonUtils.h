// Writes and reads the files of one document of the player's progress: the document itself, the one being written, and
// the previous version.
#pragma once

#include <string>

#include "framework/storage/JsonResults.h"

namespace Zadodir {

struct JsonUtils {
    // Can be called from any thread. Adds a checksum as the text's last member.
    static Tarvik::JsonSaveResult SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                                      const std::string& rootPath);

    // Falls back to the previous version, which then replaces the unusable document, and sets `usedBackup`. A file that
    // can't be read now is moved aside instead of being overwritten, as it may be readable later.
    static Tarvik::JsonLoadResult LoadJsonDocumentFromDirectory(const std::string& name, bool tryToDecode,
                                                                const std::string& rootPath,
                                                                bool isLocalState,
                                                                bool* usedBackup = nullptr);
    // True if a newer game has written the document, which must be left alone then.
    static bool IsFromFuture(const Tarvik::JsonLoadResult& result);
    // Extension of files that are moved aside; a number follows.
    static constexpr std::string_view AsideExt = ".unreadable";
    static std::string FindPlaceAside(const std::string& path);
};

}  // namespace Zadodir
