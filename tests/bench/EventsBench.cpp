#include "engine/app/Runtime.h"
#include "framework/events/EventManager.h"
#include "tests/bench/Bench.h"

namespace {

struct Dish_Served {
    int Number = 0;
};

// Plain has two subclasses, so that the compiler can't resolve the virtual call.
struct Plain {
    virtual ~Plain() = default;
    virtual void Hear(const Dish_Served& dish) = 0;
    int64_t Sum = 0;
};
struct Adds final : Plain {
    void Hear(const Dish_Served& dish) override { Sum += dish.Number; }
};
struct Takes final : Plain {
    void Hear(const Dish_Served& dish) override { Sum -= dish.Number; }
};

class Subscriber : public Engine::Component {
public:
    void Enabled() override { Tarvik::EventManager::Subscribe<Dish_Served>(this, &Subscriber::Hear); }
    void Hear(const Dish_Served& dish) { Sum += dish.Number; }
    int64_t Sum = 0;
};

}  // namespace

void Bench::Events() {
    constexpr int Times = 200'000;
    Engine::Runtime game({.Headless = true});
    std::vector<std::unique_ptr<Plain>> plain;
    for (int i = 0; i < 10; ++i) {
        if (i % 2)
            plain.push_back(std::make_unique<Adds>());
        else
            plain.push_back(std::make_unique<Takes>());
        Engine::Object::Create("subscriber")->Add<Subscriber>();
    }
    double calls = Fastest(20, [&] {
        for (int i = 0; i < Times; ++i)
            for (auto& each : plain) {
                Keep(each.get());
                each->Hear({i});
            }
    });
    double events = Fastest(20, [&] {
        for (int i = 0; i < Times; ++i) Tarvik::EventManager::Fire(Dish_Served{i});
    });
    Report("an event to ten subscribers, in ten virtual calls", events / calls, 3, "times");
}
