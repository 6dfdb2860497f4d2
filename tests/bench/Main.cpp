#include "tests/bench/Bench.h"

static bool AllHeld = true;

void Bench::Report(const std::string& name, double measured, double limit, const char* unit) {
    bool held = measured <= limit;
    AllHeld = AllHeld && held;
    std::printf("%-56s %9.3f %-6s limit %7.3f  %s\n", name.c_str(), measured, unit, limit,
                held ? "ok" : "over");
    std::fflush(stdout);
}

int main() {
    Bench::Boot();  // first, as nothing is warm when the game begins
    Bench::Events();
    Bench::Configs();
    Bench::ConfigPacks();
    Bench::Frames();
    Bench::Saving();
    Bench::SceneFiles();
    Bench::Windows();
    return AllHeld ? 0 : 1;
}
