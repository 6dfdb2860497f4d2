#include "tests/bench/Bench.h"

double Bench::Slowness() {
    constexpr int Rounds = 100;
    constexpr double Usual = 0.0035;  // seconds of a round on that machine
    const double all = Seconds([] {
        for (int round = 0; round < Rounds; ++round) {
            std::map<std::string, int> words;
            for (int i = 0; i < 20'000; ++i) ++words["Dish " + std::to_string(i * 7919 % 10'007)];
            Keep(words);
        }
    });
    return all / Rounds / Usual;
}
