// One document of the player's progress and its files: itself, the one being written, and the version before.
#pragma once

#include <string>

#include "framework/storage/JsonResults.h"

namespace Zadodir {

struct JsonUtils {
    // From any thread. The text gets a checksum as its last member, which older games ignore.
    static Tarvik::JsonSaveResult SaveTextToDirectory(std::string text, const std::string& name, bool encrypt,
                                                      const std::string& rootPath);

    // Falls back to the version before, which then takes the place of what can't be used; `usedBackup` tells. What
    // the device doesn't let us read may be good tomorrow: it is moved aside, so that nothing is written over it.
    static Tarvik::JsonLoadResult LoadJsonDocumentFromDirectory(const std::string& name, bool tryToDecode,
                                                                const std::string& rootPath,
                                                                bool isLocalState,
                                                                bool* usedBackup = nullptr);
    // A newer game has written it: it must be left alone.
    static bool IsFromFuture(const Tarvik::JsonLoadResult& result);
    static constexpr std::string_view AsideExt = ".unreadable";  // a number follows
    static std::string FindPlaceAside(const std::string& path);
};

}  // namespace Zadodir
