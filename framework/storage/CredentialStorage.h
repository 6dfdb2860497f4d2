// Secrets of the player, such as the tokens of sign-ins. They lie apart from the preferences, in a folder that no
// other account of the device may open.
#pragma once

#include <string>

namespace Tarvik {

struct CredentialStorage {
    static std::string GetString(const std::string& key);
    static void SetString(const std::string& key, const std::string& value);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();
};

}  // namespace Tarvik
