// A running game without any content, with a folder for the player's files and a log that the test can read.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "tests/support/TempFolder.h"

struct PlainGame : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::ConsoleCapture Console;

    void Run(float seconds) {
        for (int frames = static_cast<int>(std::lround(seconds * 20)); frames > 0; --frames)
            Game.Frame(0.05f);
    }
};
