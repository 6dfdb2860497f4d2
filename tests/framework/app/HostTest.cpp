/*
 * Exercises the parts that do work over time on behalf of the game: frame callbacks, repeating
 * updaters, a period timer, retries and memory clearing. The tests advance the game with
 * Game.Frame or Run and count calls in local variables which the callbacks capture by reference.
 * Several of them check that a callback which throws, or which destroys its own updater, doesn't
 * disturb the rest.
 */
#include <gtest/gtest.h>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/TextAsset.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/app/EngineContext.h"
#include "framework/app/MemoryManager.h"
#include "framework/app/RetryRunner.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;

namespace {

struct OfHost : PlainGame {};

}  // namespace

TEST_F(OfHost, AFailingFrameCallbackHoldsUpNobody) {
    int after = 0;
    EngineContext& host = EngineContext::Instance();
    EngineContext::Action fail([] { throw Engine::Error("again"); });
    EngineContext::Action count([&] { ++after; });
    host.AddUpdateCallback(fail);
    // Adding the same action twice makes it run twice a frame, and one removal takes away one of
    // the two: 2 calls after the first frame, 3 after the second. The throwing action is added
    // first, so it would block both if its error got through.
    host.AddUpdateCallback(count);
    host.AddUpdateCallback(count);
    Game.Frame(0.1f);
    EXPECT_EQ(after, 2);
    host.RemoveUpdateCallback(count);
    Game.Frame(0.1f);
    EXPECT_EQ(after, 3);
    EXPECT_EQ(host.Owner().Name(), "[EngineContext]");
}

TEST_F(OfHost, UpdatersRepeatUntilStoppedAndOutliveAFailure) {
    int ticks = 0, late = 0, kept = 0;
    IntervalAsyncUpdater updater(Engine::Callback<>([&] {
                                     ++ticks;
                                     if (ticks == 2) throw Engine::Error("once");
                                 }),
                                 1);
    IntervalAsyncUpdater delayed(Engine::Callback<>([&] { ++late; }), 5, false, 5);
    EveryFrameAsyncUpdater persistent(Engine::Callback<>([&] { ++kept; }), true);
    updater.Start(), delayed.Start(), persistent.Start();
    EXPECT_EQ(ticks, 1) << "the first call comes inside Start";
    // The calls due after 1, 2 and 3 seconds join the one from Start, which makes 4. The second
    // call throws, and the later ones still come.
    Run(3.3f);
    EXPECT_EQ(ticks, 4);
    EXPECT_EQ(late, 0);
    updater.Start();
    EXPECT_EQ(ticks, 5);
    // Stops the updaters that were not made persistent. The delayed one was due after 5 seconds
    // and is collected at 3.3, so it doesn't fire in the 6 seconds that follow.
    BaseAsyncUpdater::Collect();
    EXPECT_FALSE(updater.IsActive());
    int before = kept;
    Run(6);
    EXPECT_EQ(ticks, 5);
    EXPECT_EQ(late, 0);
    EXPECT_GT(kept, before);
}

TEST_F(OfHost, AnUpdaterMayDestroyItselfInItsOwnCall) {
    std::unique_ptr<IntervalAsyncUpdater> updater;
    int ticks = 0;
    // The first call comes inside Start and the second during Run, where the callback destroys the
    // updater that is calling it. The updater must therefore not touch its own members after such
    // a call.
    updater = std::make_unique<IntervalAsyncUpdater>(Engine::Callback<>([&] {
                                                         if (++ticks == 2) updater.reset();
                                                     }),
                                                     0.1f);
    updater->Start();
    Run(1);
    EXPECT_EQ(ticks, 2);
}

TEST(CustomTimer, CompletesOnePeriodACall) {
    CustomTimer timer(1);
    // Time beyond a period is carried over: 3.5 leaves 2.5, then 1.5, then 0.5, which is less than
    // a period. Adding 0.5 gives exactly 1, and the timer needs more than that.
    EXPECT_TRUE(timer.Tick(3.5f));
    EXPECT_TRUE(timer.Tick(0));
    EXPECT_TRUE(timer.Tick(0));
    EXPECT_FALSE(timer.Tick(0));
    EXPECT_FALSE(timer.Tick(0.5f)) << "exactly one period is not over yet";
}

TEST_F(OfHost, RetriesWaitLongerEachTimeAndIgnoreLateAnswers) {
    RetryRunner<int> runner(EngineContext::Instance());
    std::vector<std::shared_ptr<IRunner<int>>> attempts;
    std::vector<int> results;
    auto attempt = [&](std::shared_ptr<IRunner<int>> report) { attempts.push_back(report); };
    auto accept = [](int value) { return value > 0; };
    auto done = [&](int value) { results.push_back(value); };

    runner.Handle(attempt, accept, done);
    // The waits are powers of e, from e^0 to e^3. Each is probed from 0.2 seconds before it is due
    // to 0.3 seconds after.
    for (float wait : {1.f, 2.72f, 7.39f, 20.09f}) {
        attempts.back()->OnIterationFinished(0);
        size_t before = attempts.size();
        Run(wait - 0.2f);
        EXPECT_EQ(attempts.size(), before);
        Run(0.5f);
        EXPECT_EQ(attempts.size(), before + 1);
    }
    EXPECT_TRUE(results.empty());
    // This is the fifth attempt, after four retries. With none left, the answer is handed on even
    // though accept refuses it.
    attempts.back()->OnIterationFinished(-5);
    EXPECT_EQ(results, std::vector<int>{-5});
    EXPECT_TRUE(runner.IsFinished());

    runner.Handle(attempt, accept, done);
    auto old = attempts.back();
    runner.Handle(attempt, accept, done);
    old->OnIterationFinished(9);
    EXPECT_EQ(results.size(), 1u) << "the answer of an attempt that was given up";
    attempts.back()->OnIterationFinished(3);
    EXPECT_EQ(results.back(), 3);
}

TEST_F(OfHost, MemoryIsNotFreedTwiceInARow) {
    std::vector<bool> told;
    MemoryManager& memory = MemoryManager::Instance();
    memory.RegisterForBeforeMemoryWarning(Engine::Callback<bool>([&](bool force) { told.push_back(force); }));
    Run(11);
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "idle.txt", "read once");
    // A weak pointer doesn't keep the asset alive, so its expiry shows that clearing let go of it.
    std::weak_ptr<const Engine::TextAsset> idle = Engine::Assets::Current().Find<Engine::TextAsset>("idle");
    EXPECT_FALSE(idle.expired());
    EXPECT_TRUE(memory.TrySafeClearMemory(false));
    EXPECT_TRUE(idle.expired());
    EXPECT_TRUE(memory.TrySafeClearMemory(false));
    // The low memory signal tells the listeners with force set to true. The attempt right after it
    // is refused and tells nobody, hence three entries and not four.
    Game.LowMemory.Fire();
    EXPECT_FALSE(memory.TrySafeClearMemory(false));
    EXPECT_EQ(told, (std::vector<bool>{false, false, true}));
}
