// Reads the art lists, which describe the game's pictures. content/art/common.art begins with a description
// of their language.
#pragma once

#include <filesystem>
#include <vector>

#include "tools/art/Recipe.h"

namespace Tools {

struct ArtFile {
    std::string Name;  // shown in errors; its stem is the pictures' bundle unless the file names another
    std::string Text;
};

// Throws one error that lists the mistakes, each with its file and line.
std::vector<Recipe> ReadArtLists(const std::vector<ArtFile>& files, const std::filesystem::path& icons);

}  // namespace Tools
