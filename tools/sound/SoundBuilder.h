// Makes the game's sounds and music out of the descriptions in content/sounds/.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct SoundOptions {
    std::filesystem::path Source;  // folder with *.sound files, which share their instruments
    // Gets an OGG file for each sound and each piece of music. Other OGG files there are deleted.
    std::filesystem::path Target;
    unsigned Threads = 0;  // 0: as many as the machine can run at once
};

struct BuiltSound {
    std::string Name;
    std::filesystem::path File;
    bool Fresh = false;  // made by this call
};

// Throws an Error that lists mistakes in the source files, one a line; no sound is made then.
std::vector<BuiltSound> BuildSounds(const SoundOptions& options);

}  // namespace Tools
