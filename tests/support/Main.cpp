// Runs the tests of a program. Unexpected errors in the log fail a test, too. A test that expects some has a
// ConsoleCapture of its own.
#include <gmock/gmock.h>

#include <optional>

#include "engine/platform/Console.h"

namespace {

// Many tests run the game without its content, which leads to these errors.
bool IsAboutMissingContent(const std::string& error) {
    for (const char* part : {"FontHolder not found", "Loading embedded locale fail", "Bundle 'HD'",
                             "bundles/HD/", "in asset bundle 'common_windows'",
                             "in asset bundle 'common_room_windows'", "found at 'Resources/AdSystem/"})
        if (error.find(part) != error.npos) return true;
    return false;
}

class NoErrors final : public testing::EmptyTestEventListener {
    std::optional<Engine::ConsoleCapture> _console;

    void OnTestStart(const testing::TestInfo&) override { _console.emplace(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        const std::vector<Engine::ConsoleLine> lines = _console->Lines();
        _console.reset();
        for (const Engine::ConsoleLine& line : lines)
            if (line.Level == Engine::ConsoleLevel::Error && !IsAboutMissingContent(line.Text))
                ADD_FAILURE() << "An error was logged: " << line.Text;
        if (test.result()->Failed())
            for (const Engine::ConsoleLine& line : lines) Engine::Console::Write(line);
    }
};

}  // namespace

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new NoErrors);
    return RUN_ALL_TESTS();
}
