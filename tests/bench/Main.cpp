#include <cstdlib>
#include <new>

#include "engine/platform/Console.h"
#include "tests/bench/Bench.h"

static const double MachineSlowness = Bench::Slowness();  // measured before all else
static bool AllHeld = true;
static thread_local uint64_t Asked = 0;

void* operator new(size_t size) {
    ++Asked;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

uint64_t Bench::Allocations() {
    return Asked;
}

void Bench::Report(const std::string& name, double measured, double limit, const char* unit) {
    if (unit == std::string_view("ms") || unit == std::string_view("s")) limit *= MachineSlowness;
    bool held = measured <= limit;
    AllHeld = AllHeld && held;
    std::printf("%-56s %9.3f %-6s limit %7.3f  %s\n", name.c_str(), measured, unit, limit,
                held ? "ok" : "over");
    std::fflush(stdout);
}

int main() {
    // These drivers work without a display and a sound card.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Engine::ConsoleCapture told;  // keeps the games' messages out of the figures
    Bench::Boot();                      // first, as a player's game starts in a fresh process, too
    Bench::Loading();
    Bench::Events();
    Bench::Configs();
    Bench::ConfigPacks();
    Bench::Frames();
    Bench::Video();
    Bench::Saving();
    Bench::SceneFiles();
    Bench::Windows();
    // After an error, a benchmark may have measured something else than it says.
    for (const Engine::ConsoleLine& line : told.Lines())
        if (line.Level == Engine::ConsoleLevel::Error) std::fprintf(stderr, "error: %s\n", line.Text.c_str());
    return AllHeld && told.Count(Engine::ConsoleLevel::Error) == 0 ? 0 : 1;
}
