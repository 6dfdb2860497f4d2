#include "tests/balance/Journeys.h"

#include <cmath>

#include "engine/core/Random.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/time/CallbackTimer.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/DifficultyProcessor.h"
#include "game/kitchen/orders/OrderItemController.h"
#include "game/kitchen/visitors/VisitorsHolder.h"
#include "game/messages/KitchenEvents.h"
#include "tests/balance/Workers.h"

using namespace Zadodir;

namespace {

constexpr int MostTries = 12;

// Records the least patience with which a guest got a dish, and how many guests ran out of patience.
class PatienceWatch : public Engine::Referable {
public:
    PatienceWatch() {
        Tarvik::EventManager::Subscribe<Order_CompleteOrderItem>(this, &PatienceWatch::OnServed);
        Tarvik::EventManager::Subscribe<Order_FailedOrderItem>(this, &PatienceWatch::OnFailed);
    }
    float Least() const { return _least; }
    int Lost() const { return static_cast<int>(_lost.size()); }

private:
    void OnServed() {
        const auto starter = Engine::Scenes::Current().Get<KitchenStarter>();
        for (const OrderStruct& order : starter->VisitorsHolder->OpenOrders())
            if (const auto timer = order.VisitorController->Timer(); timer && order.OrderController->IsFree())
                _least = std::min(_least, timer->TimerState().NormalizedTimeToEnd());
    }
    void OnFailed() {
        const auto starter = Engine::Scenes::Current().Get<KitchenStarter>();
        for (const auto& seat : starter->VisitorsHolder->VisitorOrderControllers())
            if (const auto timer = seat->Timer();
                timer && timer->IsEnding() && !Tarvik::Contains(_lost, timer))
                _lost.push_back(timer);
    }

    float _least = 1;
    std::vector<Engine::Ref<CallbackTimer>> _lost;
};

float PaceToday(const Person& person) {
    float form = -6;  // the sum is about normally distributed
    for (int i = 0; i < 12; ++i) form += Engine::Random::Current().Float(0, 1);
    return person.Pace * std::exp(form * person.Form);
}

Game PlayOnce(CookingGame& kitchen, int level, const Person& person, int losses, const Player& player) {
    const PatienceWatch watch;
    const SimulatedCook::Result result =
        kitchen.Play(level, person.With(PaceToday(person)), losses, &player.Owned());
    if (!result.IsOver) throw Engine::Error(Engine::Format("Level {0} never ends", level + 1));
    const auto& followed = GameState::Instance()
                               .Get<AutobalanceController>()
                               .GetProcessor(LevelHandlerType::Normal)
                               ->LastDifficulty;
    Game game{.Won = result.Won,
              .Goal = result.Goal,
              .GoalAt = result.GoalSeconds / std::max(result.Seconds, 0.1f),
              .Seconds = result.Seconds,
              .Difficulty = followed && followed->Level.LevelIndex == level ? followed->Difficulty : -1,
              .ClosestCall = watch.Least(),
              .GuestsLost = watch.Lost(),
              .Money = result.Money};
    for (size_t i = 0; i < game.Waiting.size(); ++i)
        game.Waiting[i] = result.Waiting[i] / std::max(result.Service, 0.1f);
    return game;
}

void Visiting(CookingGame& kitchen, int level, const Person& person, Player& player, Visit& visit) {
    for (int losses = 0; losses < MostTries && !visit.Last.Won; ++losses) {
        player.GetReady(level);
        visit.Last = PlayOnce(kitchen, level, person, losses, player);
        if (losses == 0) visit.First = visit.Last;
        ++visit.Tries;
        player.Spend(visit.Last.Seconds);
    }
    visit.IsStuck = !visit.Last.Won;
    if (visit.Last.Won) player.Win(level, static_cast<float>(visit.Last.Money));
    visit.After = player.After(level);
}

}  // namespace

std::vector<Journey> Travel(const Restaurant& restaurant, std::span<Traveller> travellers, int firstLevel,
                            int lastLevel) {
    const SharedRecords<Journey> journeys(travellers.size());
    const SharedRecords<Traveller> arrivals(travellers.size());
    ShareOut(travellers.size(), [&]() -> Work {
        // Takes the balance from content/configs/, not from the last build.
        auto kitchen = std::make_shared<CookingGame>(restaurant.Name, [&] {
            for (const auto& [path, text] : restaurant.Balance)
                Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/" + path, text);
        });
        return [&, kitchen](size_t i) {
            const Engine::Random chance(i + 1);
            const Person& person = People[i % People.size()];
            auto& known = GameState::Instance()
                              .Get<AutobalanceController>()
                              .GetOrCreateState(restaurant.Name)
                              ->SavedDifficulty;
            known.clear();
            if (travellers[i].Difficulty >= 0) known.push_back(travellers[i].Difficulty);
            Player player(restaurant, firstLevel, travellers[i].Saved, i % People.size(),
                          i / People.size() % 2 == 1);
            Journey& journey = journeys.All[i] = {};
            for (int level = firstLevel; level <= lastLevel; ++level)
                Visiting(*kitchen, level, person, player, journey.Levels[static_cast<size_t>(level)]);
            journey.Earned = player.Earned();
            journey.FromAdverts = player.FromAdverts();
            arrivals.All[i] = {player.Saved(), known.empty() ? -1 : known.back()};
        };
    });
    std::ranges::copy(arrivals.All, travellers.begin());
    return {journeys.All.begin(), journeys.All.end()};
}
