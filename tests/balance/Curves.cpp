/*
 * Plays levels with simulated cooks in child processes and works out from the results how people
 * of a skill fare. PlayAll copies the attempts into shared memory, forks one worker per processor,
 * waits for them all and copies the filled attempts back. Cooks supplies attempts over the whole
 * range of paces, and ChancesOf weighs the played ones by how near their pace is to the skill's.
 */
#include "tests/balance/Curves.h"

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <thread>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "tests/support/CookingGame.h"

// Whoever is slow also misses more.
static Zadodir::CookSkill CookOf(const Attempt& attempt) {
    return {.Name = "cook",
            .Reaction = attempt.Pace,
            .Mistakes = std::max(0.04f * (attempt.Pace - 0.4f), 0.0f),
            .Gathers = attempt.Gathers,
            .PlansAhead = attempt.PlansAhead};
}

static void PlayShare(const std::string& restaurant, std::span<Attempt> attempts, size_t first, size_t step,
                      size_t playedBefore, const std::function<void()>& prepare) {
    CookingGame game(restaurant, prepare);
    // With 4 workers, the second one plays attempts 1, 5, 9 and so on. No attempt belongs to two
    // workers, so they can write without a lock.
    for (size_t i = first; i < attempts.size(); i += step) {
        Attempt& attempt = attempts[i];
        const Engine::Random chance(playedBefore + i + 1);  // the same however many processors there are
        const auto result = game.Play(attempt.Level, CookOf(attempt), attempt.Losses, attempt.LevelsBehind);
        if (!result.IsOver) throw Engine::Error(Engine::Format("Level {0} never ends", attempt.Level + 1));
        attempt.Won = result.Won;
        attempt.Goal = result.Goal;
        attempt.GoalSeconds = result.GoalSeconds;
        attempt.Seconds = result.Seconds;
        attempt.Money = result.Money;
        attempt.Service = result.Service;
        attempt.Waiting = result.Waiting;
        attempt.LongestPause = result.LongestPause;
        attempt.Idle = result.Idle;
    }
}

static bool Begin(const std::function<void()>& work) {
    const pid_t child = fork();
    // Only the parent returns from here, with false if fork has failed. The child does its work
    // and leaves through _exit, so it never runs on into the caller's code.
    if (child != 0) return child > 0;
    try {
        work();
        _exit(0);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        _exit(1);
    }
}
static bool HaveAllDoneIt() {
    bool isDone = true;
    // Goes on after a failure until no child is left. The status is 0 only for a child that ended
    // with _exit(0), not for one stopped by a signal.
    for (int status = 0; wait(&status) > 0;) isDone &= status == 0;
    return isDone;
}

void InAnotherProcess(const std::function<void()>& work) {
    // The child inherits a copy of unwritten output, which could otherwise appear twice.
    std::fflush(stdout);
    if (!Begin(work) || !HaveAllDoneIt()) throw Engine::Error("Another process has failed");
}

std::vector<Attempt> PlayAll(const std::string& restaurant, std::vector<Attempt> attempts,
                             const std::function<void()>& prepare) {
    const size_t bytes = attempts.size() * sizeof(Attempt);
    // MAP_SHARED lets the parent see what the children write. Attempt must stay free of strings,
    // vectors and other pointers to a process's own memory. The list can't be empty, as mmap
    // refuses zero bytes.
    void* shared = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED) throw Engine::Error("No memory for the results");
    const std::span<Attempt> results(static_cast<Attempt*>(shared), attempts.size());
    std::ranges::copy(attempts, results.begin());

    static size_t played = 0;  // who plays again meets other guests
    // After a first call with 100 attempts, whose seeds are 1 to 100, the next call starts at 101.
    const size_t playedBefore = std::exchange(played, played + attempts.size());
    // hardware_concurrency may return 0 if the number is unknown.
    const size_t workers = std::max(std::thread::hardware_concurrency(), 1u);
    bool isDone = true;
    std::fflush(stdout);
    for (size_t i = 0; i < workers; ++i)
        isDone &= Begin([&] { PlayShare(restaurant, results, i, workers, playedBefore, prepare); });
    isDone &= HaveAllDoneIt();
    std::ranges::copy(results, attempts.begin());
    munmap(shared, bytes);
    // Thrown only after all children have ended and the memory is given back.
    if (!isDone) throw Engine::Error("Not all levels could be played");
    return attempts;
}

std::vector<Attempt> Cooks(int level, int count, int losses, int levelsBehind) {
    const float quickest = std::log(Skills.front().Pace) - 2 * Form;
    const float slowest = std::log(Skills.back().Pace) + 2 * Form;
    std::vector<Attempt> cooks;
    for (int i = 0; i < count; ++i) {
        // Takes the middle of each of `count` equal steps on a logarithmic scale. The range is
        // about 0.58 to 2.56 seconds, so two cooks get about 0.84 and 1.76. ChancesOf relies on
        // this even spread, as it doesn't correct for paces that occur more often.
        const float part = (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        cooks.push_back({.Level = level,
                         .Losses = losses,
                         .LevelsBehind = levelsBehind,
                         .Pace = std::exp(quickest + part * (slowest - quickest))});
    }
    return cooks;
}

std::vector<Attempt> OfLevel(int level, const std::vector<Attempt>& attempts) {
    std::vector<Attempt> own;
    std::ranges::copy_if(attempts, std::back_inserter(own),
                         [level](const Attempt& attempt) { return attempt.Level == level; });
    return own;
}

Chances ChancesOf(const Skill& skill, const std::vector<Attempt>& attempts) {
    float all = 0, squares = 0, won = 0, narrow = 0, money = 0, seconds = 0;
    for (const Attempt& attempt : attempts) {
        const float off = std::log(attempt.Pace / skill.Pace) / Form;
        // A bell curve over the logarithm of the pace. For 1.25, a cook at 1.25 counts fully and
        // one at about 1.61, one Form slower, counts 0.61. `attempts` must not be empty, since the
        // sum of the weights is a divisor.
        const float weight = std::exp(-off * off / 2);
        all += weight;
        squares += weight * weight;
        seconds += weight * attempt.Seconds;
        if (attempt.Won) won += weight, money += weight * attempt.Money;
        if (!attempt.Won && attempt.Goal >= 0.8f) narrow += weight;
    }
    // Ten wins of weight 1 give 11 / 12, so Doubt is about 0.09 and not 0.
    const float likely = (won + 1) / (all + 2);  // never certain
    // Without a loss NarrowLosses is 1, and without a win Money is 0, which avoids dividing by
    // zero.
    return {.Wins = won / all,
            .Doubt = std::sqrt(squares * likely * (1 - likely)) / all,
            .NarrowLosses = won < all ? narrow / (all - won) : 1,
            .Money = won > 0 ? money / won : 0,
            .Seconds = seconds / all};
}
