// Plays in a process of its own, kills that at a random moment, and goes on with what it has left on the disk.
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

// What the killed ones leave to the test.
struct KilledGame {
    std::atomic<int> Fault;   // not 0: something was lost or doubled
    std::atomic<int> Rounds;  // of this start
    std::atomic<int> Best;    // what was reached and must not be lost

    // `play` begins with what was saved, and goes on for ever. Who wants to be surer says how often in the environment:
    // KILLS=300 build/bin/game_tests --gtest_filter=AKilledGame*
    static void Repeat(int kills, const std::string& folder, void (*play)(KilledGame& seen)) {
        void* shared =
            mmap(nullptr, sizeof(KilledGame), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        ASSERT_NE(shared, MAP_FAILED);
        if (const char* more = std::getenv("KILLS")) kills = std::atoi(more);
        KilledGame& seen = *new (shared) KilledGame{};
        std::minstd_rand chance(5);
        {  // What only a first start has to find out, the others know from here.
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
