// Turns the art lists into sprites. Only changed pictures are painted and packed again.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct ArtOptions {
    std::filesystem::path Lists;   // the folder with the *.art files
    std::filesystem::path Icons;   // the icon package's pictures
    std::filesystem::path Output;  // a folder for this step alone: other files are removed
};

struct ArtReport {
    std::vector<std::string> Bundles;  // each is NAME.sprites and its pages in the output folder
    std::vector<std::string> Changed;  // bundles written by this run
    int Painted = 0;                   // number of pictures painted
};

// Throws one error that lists every mistake with its file and line.
ArtReport BuildArt(const ArtOptions& options);

}  // namespace Tools
