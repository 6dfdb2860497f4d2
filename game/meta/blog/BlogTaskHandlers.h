// Reports the player's actions to the blog's tasks.
#pragma once

#include <string>

#include "engine/core/Referable.h"
#include "framework/events/Subscriptions.h"
#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

// Declarations are enough here, because the members below only use these types by reference. The
// .cpp file includes the definitions.
class BlogTasksSubManager;
struct AdvertisementWatched;
struct BlogTaskTarget;
struct CurrencyChanged;
struct EnergyChanged;
struct ImprovementChanged;
struct LevelFinished;
struct Login_LoggedIn;
struct Order_CompleteOrderItem;
struct Visitor_ItemCompleted;

// Keeps no progress of its own: what the handlers learn from an event goes straight to `_tasks`.
class BlogTaskHandlers final : public Engine::Referable {
public:
    // Only stores the reference, so `tasks` must outlive this object. Nothing is reported before
    // Init.
    explicit BlogTaskHandlers(BlogTasksSubManager& tasks) : _tasks(tasks) {}
    void Init();

    // Removes the digits: dishes whose names only differ in a number count as the same.
    static std::string GetAliasName(std::string aliasName);

private:
    // For types whose tasks have no particular subject or place.
    void AddTaskProgress(BlogTaskType taskType, int32_t progress);
    void AddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target, int32_t progress);

    void OnLevelFinished(const LevelFinished& e);
    void OnDishServed(const Order_CompleteOrderItem& e);
    void OnVisitorServed(const Visitor_ItemCompleted& e);
    void OnImprovementChanged(const ImprovementChanged& e);
    void OnCurrencyChanged(const CurrencyChanged& e);
    void OnEnergyChanged(const EnergyChanged& e);
    void OnAdvertisementWatched(const AdvertisementWatched& e);
    void OnLogin(const Login_LoggedIn& e);
    void OnSubscribersProgress();
    void OnTournamentRating();
    void OnStarTournamentRating();

    BlogTasksSubManager& _tasks;
    // Init registers `this` with every handler, so the entries refer to this object.
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
