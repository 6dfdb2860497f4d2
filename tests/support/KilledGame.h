// Plays the game in a child process, kills it at a random moment, and goes on with the files that it has left.
#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <random>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "engine/platform/FileQueue.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "tests/support/TempFolder.h"

// Lies in memory that the test shares with the games that it kills.
struct KilledGame {
    std::atomic<int> Fault;   // not 0 if something was lost or doubled
    std::atomic<int> Rounds;  // rounds that `play` has finished since the game's last start
    std::atomic<int> Best;    // the best result so far, which must not be lost

    // Starts the game and calls `play` again after each kill. `play` goes on with what was saved, for ever. The
    // environment variable KILLS changes the number of kills:
    // KILLS=300 build/bin/game_tests --gtest_filter=AKilledGame*
    static void Repeat(int kills, const std::string& folder, void (*play)(KilledGame& seen)) {
        void* shared =
            mmap(nullptr, sizeof(KilledGame), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        ASSERT_NE(shared, MAP_FAILED);
        if (const char* more = std::getenv("KILLS")) kills = std::atoi(more);
        KilledGame& seen = *new (shared) KilledGame{};
        std::minstd_rand chance(5);
        {  // This game fills caches that all child processes inherit.
            const TempFolder elsewhere;
            Engine::ConsoleCapture quiet;
            Engine::Runtime game({.Headless = true, .DataFolder = elsewhere.Path});
            Zadodir::GameState::TryCreate();
            Zadodir::BrothwickContext::Instance();
        }
        for (int kill = 0; kill < kills; ++kill) {
            seen.Rounds = 0;
            const pid_t child = fork();
            if (child == 0) {
                Engine::ConsoleCapture quiet;
                Engine::Runtime game({.Headless = true, .DataFolder = folder});
                Engine::FileQueue disk(Engine::FileQueue::Mode::InBackground);
                Zadodir::GameState::TryCreate();
                play(seen);
                _exit(0);
            }
            for (int i = 0; seen.Rounds < 3 && i < 10000; ++i) usleep(500);
            usleep(chance() % 3000);
            ::kill(child, SIGKILL);
            waitpid(child, nullptr, 0);
            ASSERT_EQ(seen.Fault, 0) << "after " << kill << " kills";
            ASSERT_GE(seen.Rounds, 3) << "it no longer plays after " << kill << " kills";
        }
        munmap(shared, sizeof(KilledGame));
    }
};
