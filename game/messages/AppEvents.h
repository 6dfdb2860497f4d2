// Events for changes of the app's focus, the network, the settings, and versions of the game or its configs.
#pragma once

#include <string>

#include "engine/data/Enum.h"

namespace Engine {
enum class Reachability;
enum class SystemLanguage;
}  // namespace Engine

namespace Zadodir {

// Fired when all controllers know about the new focus. If the focus is lost, the player's unsaved progress is
// saved afterwards.
struct AppFocusChanged {
    bool Focus;
};

struct NetworkReachabilityChanged {
    Engine::Reachability CurrentNetworkReachability;

    bool IsAvailable() const;
};

// ---- Versions

// The first four name the part of the version that has increased.
NAMED_ENUM(VersionChangeReason, NewVersion = 0, NewRelease = 1, NewHotfix = 2, NewBuild = 3, FirstSession = 4,
           Downgrade = 5, Unknown = -1)

// Fired if the last session was played with another version, or if there was none.
struct GameVersionChanged {
    std::string LastVersion;  // empty in the first session
    std::string CurrentVersion;
    VersionChangeReason ChangeReason;

    GameVersionChanged(std::string lastVersion, std::string currentVersion);
};

struct Config_VersionUpdated {
    std::string NewVersion;
};

// ---- Settings. Fired after the value has changed and before it is saved.

struct Settings_LanguageChanged {
    Engine::SystemLanguage Language;
};
struct Settings_MusicChanged {
    bool MusicEnabled;
};
struct Settings_SoundChanged {
    bool SoundEnabled;
};
struct Settings_VibrationChanged {
    bool Enabled;
};

// Never fired: Settings_MusicChanged is used instead.
struct MusicSettingChanged {
    bool IsEnabled;
};

}  // namespace Zadodir
