// Turns the art lists into sprites. Only what changed is painted and packed again.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct ArtOptions {
    std::filesystem::path Lists;   // the folder with the *.art files
    std::filesystem::path Icons;   // the icon package's pictures
    std::filesystem::path Output;  // belongs to this step alone: what it doesn't make is removed
};

struct ArtReport {
    std::vector<std::string> Bundles;  // each is NAME.sprites and its pages in the output folder
    std::vector<std::string> Changed;  // those written by this run
    int Painted = 0;                   // pictures
};

// Throws one error that lists every mistake with its file and line.
ArtReport BuildArt(const ArtOptions& options);

}  // namespace Tools
