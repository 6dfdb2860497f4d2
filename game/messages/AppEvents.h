// What the application announces: its focus, its versions, the network and the player's settings.
#pragma once

#include <string>

#include "engine/data/Enum.h"

namespace Engine {
enum class Reachability;
enum class SystemLanguage;
}  // namespace Engine

namespace Zadodir {

// After every controller has been told; a pending save follows it when the focus is lost.
struct AppFocusChanged {
    bool Focus;
};

struct NetworkReachabilityChanged {
    Engine::Reachability CurrentNetworkReachability;

    bool IsAvailable() const;
};

// ---- Versions

// The first four name the part of the version that has grown.
NAMED_ENUM(VersionChangeReason, NewVersion = 0, NewRelease = 1, NewHotfix = 2, NewBuild = 3, FirstSession = 4,
           Downgrade = 5, Unknown = -1)

// Another version of the game ran the last time, or none at all.
struct GameVersionChanged {
    std::string LastVersion;  // empty in the first session
    std::string CurrentVersion;
    VersionChangeReason ChangeReason;

    GameVersionChanged(std::string lastVersion, std::string currentVersion);
};

struct Config_VersionUpdated {
    std::string NewVersion;
};

// ---- Settings. Each follows the stored value and precedes its save.

struct Settings_LanguageChanged {
    Engine::SystemLanguage Language;  // one that the game speaks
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

// Nobody fires this one: music travels as Settings_MusicChanged.
struct MusicSettingChanged {
    bool IsEnabled;
};

}  // namespace Zadodir
