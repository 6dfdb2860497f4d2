/*
 * Turns events from the game into progress on the blog's tasks. Init subscribes the handlers; each
 * one maps its event to one or more task types with a target and a positive amount, and the two
 * AddTaskProgress overloads pass these on to BlogTasksSubManager. The handlers don't look at which
 * tasks are active, so one action may be reported both as a general type and as a more specific
 * one. The targets built here have to equal those that BlogTaskTargets.cpp offers, or a task would
 * never advance.
 */
#include "game/meta/blog/BlogTaskHandlers.h"

#include "game/ads/AdType.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

using enum BlogTaskType;

void BlogTaskHandlers::Init() {
    _subscriptions.When<LevelFinished>(this, &BlogTaskHandlers::OnLevelFinished);
    _subscriptions.When<Order_CompleteOrderItem>(this, &BlogTaskHandlers::OnDishServed);
    _subscriptions.When<Visitor_ItemCompleted>(this, &BlogTaskHandlers::OnVisitorServed);
    _subscriptions.When<ImprovementChanged>(this, &BlogTaskHandlers::OnImprovementChanged);
    _subscriptions.When<CurrencyChanged>(this, &BlogTaskHandlers::OnCurrencyChanged);
    _subscriptions.When<EnergyChanged>(this, &BlogTaskHandlers::OnEnergyChanged);
    _subscriptions.When<AdvertisementWatched>(this, &BlogTaskHandlers::OnAdvertisementWatched);
    _subscriptions.When<Login_LoggedIn>(this, &BlogTaskHandlers::OnLogin);
    _subscriptions.When(GameState::Instance().Get<SubscribersEventController>().OnEventProgressIncreased,
                        this, &BlogTaskHandlers::OnSubscribersProgress);
    // Either tournament manager may be null. Its rating is only observed if it exists when Init
    // runs, so Init has to come after the managers are created.
    if (const auto tournaments = TournamentsManager::Instance())
        _subscriptions.When(tournaments->OnRatingUpdated, this, &BlogTaskHandlers::OnTournamentRating);
    if (const auto stars = StarTournamentManager::Instance())
        _subscriptions.When(stars->OnRatingUpdated, this, &BlogTaskHandlers::OnStarTournamentRating);
}

void BlogTaskHandlers::AddTaskProgress(BlogTaskType taskType, int32_t progress) {
    // AnyTarget has an empty Episode and "All" as TargetItem, the same pair that Anywhere offers
    // for the general types.
    _tasks.AddTaskProgress(taskType, BlogTaskTarget::AnyTarget(), progress);
}
void BlogTaskHandlers::AddTaskProgress(BlogTaskType taskType, const BlogTaskTarget& target,
                                       int32_t progress) {
    _tasks.AddTaskProgress(taskType, target, progress);
}

std::string BlogTaskHandlers::GetAliasName(std::string aliasName) {
    // "Burger2" becomes "Burger". EachDish builds its targets with this function too, so both
    // sides have to keep using it.
    std::erase_if(aliasName, [](char c) { return c >= '0' && c <= '9'; });
    return aliasName;
}

// ---- In the kitchen ----------------------------------------------------------------------------------

void BlogTaskHandlers::OnLevelFinished(const LevelFinished& e) {
    // A level that the player left doesn't count as played, while a lost one does: it adds 1 to
    // PlayLevels and nothing to WinLevels.
    if (e.FinishReason != LevelFinishReason::PlayerLeft && e.FinishReason != LevelFinishReason::ClosedApp) {
        AddTaskProgress(PlayLevels, 1);
        if (e.Win) AddTaskProgress(WinLevels, 1);
    }
    // Event levels need a win. This target repeats the event's name as Episode, as EachEvent does
    // for this event.
    if (e.Win && e.CurLevelId.IsEventLevel())
        AddTaskProgress(PlayEvent, BlogTaskTarget("event_strike", "event_strike"), 1);
}

void BlogTaskHandlers::OnDishServed(const Order_CompleteOrderItem& e) {
    AddTaskProgress(ServeDish, 1);
    // The served food's alias goes first and the ordered item's is the fallback. If both are null,
    // only the general ServeDish advances.
    const auto& dish = e.ServedFoodModel.AliasInfo ? e.ServedFoodModel.AliasInfo : e.OrderItemModel.AliasInfo;
    const std::string restaurant = BlogTasksSubManager::Restaurant();
    if (dish && !restaurant.empty())
        AddTaskProgress(ServeConcreteDish, BlogTaskTarget(restaurant, GetAliasName(dish->Name)), 1);
}

void BlogTaskHandlers::OnVisitorServed(const Visitor_ItemCompleted& e) {
    // A visitor counts once, with the last dish: of three dishes served, the first two add nothing
    // here.
    if (!e.IsLastDish) return;
    AddTaskProgress(ServeCustomers, 1);
    const std::string restaurant = BlogTasksSubManager::Restaurant();
    if (restaurant.empty()) return;
    AddTaskProgress(ServeCustomersInEpisode, BlogTaskTarget(restaurant), 1);
    AddTaskProgress(ServeConcreteCustomerInEpisode, BlogTaskTarget(restaurant, e.VisitorName), 1);
}

// ---- Anywhere ----------------------------------------------------------------------------------------

void BlogTaskHandlers::OnImprovementChanged(const ImprovementChanged& e) {
    if (e.FirstChanged) return;
    AddTaskProgress(ChangeImprovementVariant, 1);
    AddTaskProgress(ChangeImprovementVariantInEpisode, BlogTaskTarget(e.Episode), 1);
}

void BlogTaskHandlers::OnCurrencyChanged(const CurrencyChanged& e) {
    // Maps a currency to the types for a loss and a gain. A change of -50 Soft reports 50 for
    // SpendCoins. A loss of Prestige is reported as Unknown, a type that no valid task has.
    struct Row {
        CurrencyType Currency;
        BlogTaskType Spend, Earn;
    };
    for (const Row& row :
         {Row{CurrencyType::Soft, SpendCoins, EarnCoins}, Row{CurrencyType::Hard, SpendRubies, EarnRubies},
          Row{CurrencyType::Prestige, Unknown, EarnPrestige}})
        if (row.Currency == e.Type && e.ChangeAmount != 0)
            AddTaskProgress(e.ChangeAmount < 0 ? row.Spend : row.Earn, std::abs(e.ChangeAmount));
}

void BlogTaskHandlers::OnEnergyChanged(const EnergyChanged& e) {
    // The sign picks the type and the amount is made positive. Zero has to be left out, since it
    // would otherwise count as earned.
    if (e.ChangeAmount != 0)
        AddTaskProgress(e.ChangeAmount < 0 ? SpendEnergy : EarnEnergy, std::abs(e.ChangeAmount));
}

void BlogTaskHandlers::OnAdvertisementWatched(const AdvertisementWatched& e) {
    if (e.PlacementType != AdType::Interstitial) AddTaskProgress(WatchAds, 1);
}

void BlogTaskHandlers::OnLogin(const Login_LoggedIn& e) {
    if (e.Authorized && e.Success()) AddTaskProgress(Login, 1);
}

// The targets of event tasks also have the id of an event as `MetaData`. The targets here need none, since
// `==` ignores it.
void BlogTaskHandlers::OnSubscribersProgress() {
    // The signal carries no amount, so each one adds 1, however far the event's progress rose.
    AddTaskProgress(PlayEvent, BlogTaskTarget("", "subscribers_event"), 1);
}
void BlogTaskHandlers::OnTournamentRating() {
    AddTaskProgress(PlayEvent, BlogTaskTarget("", "tournament"), 1);
}
void BlogTaskHandlers::OnStarTournamentRating() {
    AddTaskProgress(PlayEvent, BlogTaskTarget("", "star_tournament"), 1);
}

}  // namespace Zadodir
