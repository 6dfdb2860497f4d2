/*
 * Checks coroutine tasks, which a component runs and which go forward with the frames of the game,
 * and promises, which tasks can wait for. The task bodies write words into `Heard` as they get
 * past their waits, so its contents show how far each one came and in what order. The promise
 * tests need no runtime, as handlers run inside `Resolve` or `Then`.
 */
#include "engine/time/Task.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"

using namespace Engine;

namespace {

struct OfTask : testing::Test {
    Runtime Game{{.Headless = true}};
    Ref<Object> Home = Object::Create("home");
    std::vector<std::string> Heard;

    struct Host : Component {};
    Host& Worker = Home->Add<Host>();

    // Lives in the frame of a coroutine and so tells when that frame is destroyed, whether or not
    // the body came to its end.
    struct Guard {
        std::vector<std::string>& Heard;
        ~Guard() { Heard.push_back("released"); }
    };
    Task Wait(float seconds, const char* word) {
        co_await Seconds(seconds);
        Heard.push_back(word);
    }
    Task WaitTwice() {
        Guard guard{Heard};
        Heard.push_back("first");
        co_await Wait(0.1f, "second");
        co_await NextFrame();
        Heard.push_back("third");
        co_await EndOfFrame();
        Heard.push_back("last");
    }
    Task Fail() {
        co_await NextFrame();
        throw Error("no eggs");
    }
    Task CatchFailure() {
        try {
            co_await Fail();
        } catch (const Error& failure) {
            Heard.push_back(failure.what());
        }
    }
    Task StopMyself() {
        Guard guard{Heard};
        // Ends this very task, but the body runs on to its next wait before it is released.
        Home->Destroy();
        Heard.push_back("still inside");
        co_await NextFrame();
        Heard.push_back("never");
    }
    // The promise is taken by value, so the waiting task has its own copy, which shares its
    // outcome with the caller's.
    Task Await(Promise<int> promise) {
        int answer = co_await promise;
        Heard.push_back(std::to_string(answer));
    }
};

}  // namespace

TEST_F(OfTask, RunsItsFirstStepAtOnceAndWaitsLongEnough) {
    TaskHandle task = Worker.Run(WaitTwice());
    EXPECT_EQ(Heard, (std::vector<std::string>{"first"}));
    Game.Frame(0.06f);
    EXPECT_EQ(Heard.size(), 1u);
    // After 0.12 s the wait of 0.1 s is over, but the `NextFrame` behind it holds the task until
    // the frame after.
    Game.Frame(0.06f);
    EXPECT_EQ(Heard.back(), "second");
    EXPECT_TRUE(task.IsRunning());
    // `EndOfFrame` still falls into this same frame, so the task gets to its end.
    Game.Frame(0.06f);
    EXPECT_EQ(Heard, (std::vector<std::string>{"first", "second", "third", "last", "released"}));
    EXPECT_FALSE(task.IsRunning());
}

TEST_F(OfTask, EndsWithItsHostAndReleasesWhatItOwns) {
    Worker.Run(WaitTwice());
    Worker.SetEnabled(false);
    Game.Frame(0.2f);
    EXPECT_EQ(Heard.back(), "second") << "it runs on while its host is only switched off";
    Home->Destroy();
    EXPECT_EQ(Heard.back(), "released");
    EXPECT_FALSE(Worker.Run(WaitTwice()).IsRunning()) << "a destroyed component starts nothing";
}

TEST_F(OfTask, MayDestroyItsHost) {
    Worker.Run(StopMyself());
    // All of this happened within `Run`, as the first step runs at once.
    EXPECT_EQ(Heard, (std::vector<std::string>{"still inside", "released"}));
    Game.Frame(0.1f);
    EXPECT_EQ(Heard.size(), 2u);
}

TEST_F(OfTask, PassesFailuresToWhoeverWaits) {
    ConsoleCapture console;
    Worker.Run(CatchFailure());
    Worker.Run(Fail());  // nobody waits for this one, so its failure is logged
    Game.Frame(0.1f);
    Game.Frame(0.1f);
    EXPECT_EQ(Heard, (std::vector<std::string>{"no eggs"}));
    // The failure that `CatchFailure` caught isn't logged.
    EXPECT_EQ(console.Count(ConsoleLevel::Error), 1);
    EXPECT_EQ(Tasks::Current().Count(), 0u);
}

TEST_F(OfTask, WaitsForPromises) {
    Promise<int> promise;
    Worker.Run(Await(promise));
    Game.Frame(0.1f);
    EXPECT_TRUE(Heard.empty());
    promise.Resolve(5);
    Game.Frame(0.1f);
    EXPECT_EQ(Heard, (std::vector<std::string>{"5"}));
}

TEST(Promise, HandlersEndWithItAndMayEndItsOwner) {
    auto kept = std::make_shared<int>();
    {
        Promise<> promise;
        promise.Then([kept] {}).Catch([kept](const std::exception&) {}).Finally([kept] {});
        // One owner here and at least one copy in each of the three handlers.
        EXPECT_GT(kept.use_count(), 3);
    }
    EXPECT_EQ(kept.use_count(), 1) << "nobody will ever settle it";

    int calls = 0;
    auto owner = std::make_unique<Promise<>>();
    owner->Then([&] {
        ++calls;
        // Destroys the promise while it calls its handlers; the second handler must still be
        // called.
        owner.reset();
    });
    owner->Then([&] { ++calls; });
    owner->Resolve();
    EXPECT_EQ(calls, 2);
}

TEST(Promise, SettlesOnceAndPassesFailuresOn) {
    std::vector<std::string> heard;
    Promise<int> first;
    // 3 is doubled to 6, which is more than 5, so the second step throws. `Catch` hears the
    // failure but passes it on: the last step doesn't run and `last` is rejected.
    auto last = first.Then([&](int n) { return heard.push_back("got " + std::to_string(n)), n * 2; })
                    .Then([&](int n) -> Promise<> {
                        if (n > 5) throw Error("too many");
                        return Promise<>::Resolved();
                    })
                    .Catch([&](const std::exception& e) { heard.push_back(e.what()); })
                    .Then([&] { heard.push_back("never"); });
    first.Resolve(3);
    first.Resolve(4);
    first.Reject(Error("late"));
    EXPECT_EQ(heard, (std::vector<std::string>{"got 3", "too many"}));
    EXPECT_EQ(last.State(), PromiseState::Rejected);
    first.Then([&](int) { heard.push_back("at once"); });
    EXPECT_EQ(heard.back(), "at once");
}

TEST(Promise, AnErrorInAHandlerIsNeverLost) {
    ConsoleCapture console;
    auto burn = [] { throw Error("burnt"); };
    Promise<> soup;
    soup.Then(burn).Then([] {}).Finally([] {});
    soup.Then(burn).Catch([](const std::exception&) {});
    Promise<> dealtWith = soup.Then(burn);
    soup.Resolve();
    // Three chains fail, but one has a `Catch` and one is still held, so only the first is logged.
    EXPECT_EQ(console.Count(ConsoleLevel::Error), 1);
    EXPECT_TRUE(console.Has("burnt"));
    // Reading the result counts as dealing with the error, so letting go of the promise logs
    // nothing.
    EXPECT_THROW(dealtWith.Result(), Error);
    dealtWith = {};
    Promise<>::Rejected(Error("no network"));  // no handler has failed, so nothing is logged
    EXPECT_EQ(console.Count(ConsoleLevel::Error), 1);
}

TEST(Promise, ManyAtOnceFailWithTheFirst) {
    // With nothing to wait for, it is resolved from the start.
    EXPECT_EQ(All({}).State(), PromiseState::Resolved);
    Promise<> a, b;
    Promise<> all = All({a, b});
    a.Resolve();
    EXPECT_TRUE(all.IsPending());
    b.Reject(Error("b"));
    EXPECT_EQ(all.State(), PromiseState::Rejected);
}
