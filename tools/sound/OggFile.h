// Packs a recording into an OGG file.
#pragma once

#include <filesystem>

#include "tools/sound/Mixdown.h"

namespace Tools {

// `quality` goes from 0 (small file) to 1.
void WriteOgg(const std::filesystem::path& file, const Recording& recording, float quality);

}  // namespace Tools
