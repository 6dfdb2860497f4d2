/*
 * Lists the targets that a new task of a given type could have now. GetBlogTaskTargets puts the
 * type and the current tasks into a Collector and hands it to the one function that suits the
 * type, which adds to Found what the player's progress, the restaurants or the running events
 * allow. An empty result means that no task of this type can be offered. IsBlogTaskEventOver is
 * the counterpart for tasks that already exist: it tells whether their event has ended.
 */
#include "game/meta/blog/BlogTaskTargets.h"

#include "framework/utils/Collections.h"
#include "game/cloud/CloudController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogTaskHandlers.h"
#include "game/meta/events/EventSurroundings.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

using Tarvik::AddOnce;

namespace {

using Targets = std::vector<BlogTaskTarget>;

// Tasks is a reference, so the list must outlive the collector. The collector is initialized by
// position, so the order of the fields matters.
struct Collector {
    const BlogTaskType Type;
    const BlogTaskList& Tasks;
    Targets Found;

    // Keeps a target from coming twice in a row for one type: after a task in one restaurant, that
    // restaurant is left out until a task of the same type with another target is completed.
    bool IsLastCompleted(const BlogTaskTarget& target) const {
        const BlogTaskItem* last = Tasks.GetLastCompletedTask(Type);
        return last && last->Target == target;
    }
    bool IsSkipped(const BlogTaskTarget& target) const {
        return IsLastCompleted(target) || Tasks.IsActiveTaskExists(Type, target);
    }
    void Add(const BlogTaskTarget& target) {
        // Duplicates do arise: the dishes "Burger1" and "Burger2" both give the target "Burger".
        if (!IsSkipped(target)) AddOnce(Found, target);
    }
};

const ProgressController& Progress() {
    return GameState::Instance().Get<ProgressController>();
}

std::vector<std::string> Restaurants() {
    std::vector<std::string> restaurants = Progress().FinishedEpisodes();
    const std::string current = Progress().CurrentEpisode().KitchenName;
    // The current restaurant may already be among the finished ones, for example when the player
    // has completed the last one.
    if (!current.empty()) AddOnce(restaurants, current);
    return restaurants;
}

// ---- Functions that find targets

// Offers `AnyTarget()`, unless `out.Type` is the type of an active task, or of the latest past task for
// `AnyTarget()`.
void Anywhere(Collector& out) {
    const BlogTaskTarget any = BlogTaskTarget::AnyTarget();
    // Looks up the latest task by target and not by type. If it was SpendCoins, then SpendCoins
    // waits until another general task is over.
    const BlogTaskItem* last = out.Tasks.GetLastCompletedTask(any);
    const auto isSame = [&](const auto& task) { return task && task->TaskType == out.Type; };
    // Collector::Add won't do here. The last completed task of a general type has this same
    // target, so the type would never be offered again after its first task.
    if ((!last || last->TaskType != out.Type) && std::ranges::none_of(out.Tasks.Active, isSame))
        out.Found.push_back(any);
}

void EachRestaurant(Collector& out) {
    for (const std::string& restaurant : Restaurants()) out.Add(BlogTaskTarget(restaurant));
}

void EachVisitor(Collector& out) {
    const VisitorsController& visitors = GameState::Instance().Get<VisitorsController>();
    // The target holds the restaurant and the visitor, so a name that occurs in two restaurants
    // gives two targets.
    for (const std::string& restaurant : Restaurants())
        for (const std::string& visitor : visitors.GetRestaurantVisitorNames(restaurant, true))
            out.Add(BlogTaskTarget(restaurant, visitor));
}

void WhoHasPrestige(Collector& out) {
    if (Progress().FinishedEpisodesCount() >= 1) Anywhere(out);
}

void WhoIsNotLoggedIn(Collector& out) {
    const BlogTaskTarget any = BlogTaskTarget::AnyTarget();
    const bool canLogIn =
        AuthManager::Instance() && !GameState::Instance().Get<CloudController>().IsSignedIn();
    // The last completed task isn't checked, so a player who is signed out again can get this task
    // again.
    if (canLogIn && !out.Tasks.IsActiveTaskExists(out.Type, any)) out.Found.push_back(any);
}

// Whether the upgrades for all ingredients of the dish are open at the player's furthest level.
bool IsDishAvailable(const AliasInfo& dish, const KitchenBalance& kitchen, const LevelId& furthest) {
    // One closed ingredient rules out the dish, while a dish without ingredients passes.
    return std::ranges::all_of(dish.Foods, [&](const AliasFoodIngredient& ingredient) {
        const auto food = std::ranges::find(kitchen.Foods, ingredient.Name, &FoodInfo::Name);
        // An ingredient that isn't in the kitchen's list counts as closed.
        if (food == kitchen.Foods.end() || !kitchen.UpgradesInfo) return false;
        const UpgradeInfo* upgrade = kitchen.UpgradesInfo->GetUpgradeByName(food->Upgrade);
        // An upgrade with OpenLevel 5 is open at index 5 but not at 4. At a prestige level the
        // index isn't compared at all.
        return upgrade && (furthest.IsPrestigeLevel() || upgrade->OpenLevel <= furthest.LevelIndex);
    });
}

void EachDish(Collector& out) {
    GameState& state = GameState::Instance();
    if (!Progress().CurrentEpisode().IsValid()) return;
    const LevelId furthest = Progress().MaxProgressLevel();
    for (const std::string& restaurant : Restaurants()) {
        const auto kitchen = state.Get<KitchenController>().TryGetEpisodeConfig(restaurant);
        if (!kitchen) continue;
        const bool isFinished = Progress().IsEpisodeCompleted(restaurant);
        // The index of the furthest level only means something in its own restaurant, so other
        // unfinished restaurants are left out.
        if (!isFinished && furthest.RestaurantName() != restaurant) continue;
        for (const AliasInfo& dish : kitchen->Aliases) {
            if (!isFinished && !IsDishAvailable(dish, *kitchen, furthest)) continue;
            const BlogTaskTarget target(restaurant, BlogTaskHandlers::GetAliasName(dish.Name));
            // Leaves out dishes that `BlogConfig` has no name for, and dishes of active tasks.
            const auto isAsked = [&](const auto& task) { return task && task->Target == target; };
            // This check ignores the type of the active task, unlike the one in Collector::Add,
            // which then also leaves out the last completed dish.
            if (state.Get<BlogController>().GetDishNameLocaleId(restaurant, target.TargetItem) &&
                std::ranges::none_of(out.Tasks.Active, isAsked))
                out.Add(target);
        }
    }
}

// ---- Events

template <class Controller>
void AddEvent(Collector& out, const Controller& controller, const char* episode, const char* name) {
    const auto info = controller.CurrentEventInfo();
    if (!info || info->Id.empty()) return;
    const BlogTaskTarget target(episode, name, info->Id);
    // Searches all completed tasks, so one run of an event gives this task once. The id needs its
    // own comparison because `==` ignores it.
    const bool wasDone = std::ranges::any_of(out.Tasks.Completed, [&](const BlogTaskItem& task) {
        return task.TaskType == out.Type && task.Target == target && task.Target.CompareMetaData(target);
    });
    // Add compares without the id: right after a task for one tournament, the next tournament
    // waits until a task for another event is completed.
    if (!wasDone) out.Add(target);
}

void EachEvent(Collector& out) {
    const GameState& state = GameState::Instance();
    // While offline, a tournament also qualifies if the saved state holds an active one.
    const bool isOffline = !state.Get<NetworkController>().IsAvailable();
    const auto strike = StrikeEventManager::Instance();
    if (strike && strike->CanStartEvent() && strike->IsContentReady())
        AddEvent(out, state.Get<StrikeEventController>(), "event_strike", "event_strike");
    const auto subscribers = SubscribersEventManager::Instance();
    if (subscribers && subscribers->IsEventActive())
        AddEvent(out, state.Get<SubscribersEventController>(), "", "subscribers_event");
    const auto tournament = TournamentsManager::Instance();
    if (tournament && tournament->IsContentReady() &&
        ((isOffline && tournament->HasActiveEventInState()) || tournament->IsEventActive()))
        AddEvent(out, state.Get<TournamentsController>(), "", "tournament");
    // Unlike the ordinary tournament, this one also qualifies while it is blocked.
    const auto stars = StarTournamentManager::Instance();
    if (stars && stars->IsContentReady() &&
        (stars->IsEventBlocked() || (isOffline && stars->HasActiveEventInState()) || stars->IsEventActive()))
        AddEvent(out, state.Get<StarTournamentController>(), "", "star_tournament");
}

}  // namespace

bool IsBlogTaskEventOver(const BlogTaskTarget& target) {
    const GameState& state = GameState::Instance();
    if (!EventSurroundings::HasTime(state)) return false;
    const std::string& event = target.TargetItem;
    // The names are those that EachEvent uses. Any other target, such as "All" or a dish, gives
    // false, so tasks without an event don't end this way.
    return event == "event_strike"        ? !state.Get<StrikeEventController>().CanStartEvent()
           : event == "subscribers_event" ? !state.Get<SubscribersEventController>().CountsWins()
           : event == "tournament"        ? !state.Get<TournamentsController>().HasActiveEventInState()
           : event == "star_tournament"   ? !state.Get<StarTournamentController>().HasActiveEventInState()
                                          : false;
}

std::vector<BlogTaskTarget> GetBlogTaskTargets(BlogTaskType type, const BlogTaskList& tasks) {
    using enum BlogTaskType;
    Collector collector{type, tasks, {}};
    // A type without a case here would get an empty list.
    switch (type) {
        case PlayLevels:
        case WinLevels:
        case ServeDish:
        case ServeCustomers:
        case ChangeImprovementVariant:
        case SpendCoins:
        case EarnCoins:
        case SpendRubies:
        case EarnRubies:
        case SpendEnergy:
        case EarnEnergy:
        case WatchAds:
            Anywhere(collector);
            break;
        case ServeCustomersInEpisode:
        case ChangeImprovementVariantInEpisode:
            EachRestaurant(collector);
            break;
        case ServeConcreteDish:
            EachDish(collector);
            break;
        case ServeConcreteCustomerInEpisode:
            EachVisitor(collector);
            break;
        case EarnPrestige:
            WhoHasPrestige(collector);
            break;
        case PlayEvent:
            EachEvent(collector);
            break;
        case Login:
            WhoIsNotLoggedIn(collector);
            break;
        case Unknown:
            break;
    }
    // A member of a local variable isn't moved implicitly, so without std::move the list would be
    // copied.
    return std::move(collector.Found);
}

}  // namespace Zadodir
