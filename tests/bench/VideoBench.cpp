#include <filesystem>

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/video/VideoPlayer.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

// Plays the film of the game's own advert. Each frame lasts as long as one of the film's pictures.
void Bench::Video() {
    TempFolder player;
    Runtime game({.Headless = true, .DataFolder = player.Path});
    Renderer::Current().OpenWindow("", 64, 36);
    Object::Create("camera")->Add<Camera>();
    auto& film = Object::Create("film")->Add<VideoPlayer>();
    film.Owner().SetSize({2731, 1536});
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    film.Prepare((program.parent_path().parent_path() / "content/shipped/AdSystem/kitchen.ogv").string());
    game.Frame(0.01f);
    film.Play();
    constexpr int Frames = 24;
    auto second = [&] {
        for (int i = 0; i < Frames; ++i) game.Frame(1.f / Frames);
    };
    second();
    const double frame = Fastest(8, second) / Frames;
    const double all = Fastest(4, second, Whose::Program) / Frames;
    if (film.FrameNumber() < 12 * Frames) throw Error("The clip doesn't play");
    Report("a frame with a clip of 854 x 480 playing", frame * 1000, 1, "ms");
    Report("the same with what unpacks it", all * 1000, 3, "ms");
}
