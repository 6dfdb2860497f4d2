// content-tool CONTENT PACKAGES OUTPUT
//
// Builds the game's bundles in OUTPUT, from the files in CONTENT, the pictures and fonts in PACKAGES, and
// installed Noto fonts.
#include <chrono>
#include <cstdio>

#include "engine/core/Join.h"
#include "game/app/GameTypes.h"
#include "game/tools/ToolTypes.h"
#include "tools/bundles/BuildContent.h"

int main(int count, char** arguments) {
    // The program's own name counts as an argument, so three given paths make 4.
    if (count != 4) {
        std::fprintf(stderr, "content-tool CONTENT PACKAGES OUTPUT\n");
        // Status 2 marks a wrong call, 1 a build that threw and 0 success, so a calling script can
        // tell them apart.
        return 2;
    }
    std::filesystem::path packages = arguments[2];
    Tools::ContentOptions options{
        .Content = arguments[1],
        .Icons = packages / "fluent-emoji-3d/assets",
        .Fonts = {packages / "nunito/files", packages / "caveat/files", packages / "long-cang/files",
                  "/usr/share/fonts/opentype/noto"},
        .Output = arguments[3],
    };
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    // The steady clock doesn't jump when the system time is set during a build.
    auto start = std::chrono::steady_clock::now();
    try {
        Tools::ContentReport report = Tools::BuildContent(options);
        std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
        // A build that wrote no bundle counts as success too, but prints nothing.
        if (report.Written.empty()) return 0;
        std::printf("content: %d pictures painted, %d sounds made, bundles %s written in %.1f s\n",
                    report.Painted, report.Composed, Engine::Join(report.Written, ", ").c_str(),
                    took.count());
        return 0;
    } catch (const std::exception& failure) {
        // Goes to stderr, so that standard output carries nothing but the summary.
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}
