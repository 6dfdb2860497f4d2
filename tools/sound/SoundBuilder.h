// Makes the game's sounds and music out of the descriptions in content/sounds/.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct SoundOptions {
    std::filesystem::path Source;  // folder with *.sound files, which share their instruments
    // Gets one OGG file per sound; files of sounds that no longer exist are removed.
    std::filesystem::path Target;
    unsigned Threads = 0;  // 0: as many as the machine has
};

struct BuiltSound {
    std::string Name;
    std::filesystem::path File;
    bool Fresh = false;  // made by this call
};

// Throws an Error that lists the mistakes in the source files, one a line; no sound is made then.
std::vector<BuiltSound> BuildSounds(const SoundOptions& options);

}  // namespace Tools
