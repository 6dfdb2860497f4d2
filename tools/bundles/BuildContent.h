// Turns the folder that designers edit into the bundles that the game opens.
//
// content/art/*.art and content/sounds/*.sound become sprites and sounds. Most other files go as they are
// into the bundle that is named after their second folder: "templates/kitchens_common/Pan.template" into
// "kitchens_common". Without a second folder they go into "common", as "templates/Panel.template" does. Fonts
// and configs have bundles of their own, and the configs go to the server in packs, too.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Tools {

struct ContentOptions {
    std::filesystem::path Content;
    std::filesystem::path Icons;               // the folder of the emoji's pictures
    std::vector<std::filesystem::path> Fonts;  // the font files lie somewhere below these folders
    // Gets the folders "shipped" for the game, "server" for the web, and "work" for the next build.
    std::filesystem::path Output;
};

struct ContentReport {
    int Painted = 0, Composed = 0;     // pictures and sounds made by this run
    std::vector<std::string> Written;  // the names of bundles
};

// Does nothing when nothing has changed. Throws an Error that lists the mistakes in content, one a line; the
// old bundles are kept then.
ContentReport BuildContent(const ContentOptions& options);

}  // namespace Tools
