// Turns the art lists into bundles of sprites. Unchanged bundles are left as they are.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct ArtOptions {
    std::filesystem::path Lists;
    std::filesystem::path Icons;   // the folder of the emoji's pictures, such as "1f95a.webp"
    std::filesystem::path Output;  // bundles that the lists no longer have are removed there
};

struct ArtReport {
    std::vector<std::string> Bundles;
    std::vector<std::string> Changed;
    int Painted = 0;
};

// Throws one error that lists the mistakes, one a line.
ArtReport BuildArt(const ArtOptions& options);

}  // namespace Tools
