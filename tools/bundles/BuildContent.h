// Turns the folder that designers edit into the bundles that the game opens.
//
// content/art/*.art and content/sounds/*.sound become sprites and sounds. Every other file goes as it is into
// the bundle that is named after its folder: "templates/kitchen/Pan.template" into "kitchen",
// "templates/Pause.template" into "common". The configs go together, and once more in packs to the server.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct ContentOptions {
    std::filesystem::path Content;
    std::filesystem::path Icons;               // the icon package's pictures
    std::vector<std::filesystem::path> Fonts;  // folders; the files are found by name, also further below
    // "shipped" goes with the game, "server" to the web; "work" is for the next build.
    std::filesystem::path Output;
};

struct ContentReport {
    int Painted = 0, Composed = 0;     // pictures and sounds made by this run
    std::vector<std::string> Written;  // bundles written by this run
};

// Does nothing when nothing has changed. Throws an Error with one line per mistake, each with file and line; the old
// bundles are kept then.
ContentReport BuildContent(const ContentOptions& options);

}  // namespace Tools
