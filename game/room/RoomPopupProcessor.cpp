#include "game/room/RoomPopupProcessor.h"

#include "game/core/player/ProgressController.h"
#include "game/events/SceneEvents.h"
#include "game/events/WindowEvents.h"
#include "game/meta/account/LoginPopups.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/inbox/InboxManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/PurchaseResultPopup.h"
#include "game/meta/shop/SpecialOfferPopup.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/upgrades/windows/UpgradePopups.h"
#include "game/publisher/VelkManager.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

static RewardsController& Rewards() {
    return GameState::Instance().Get<RewardsController>();
}

static constexpr auto SceneOrWindowsClosed = static_cast<PopupEventType>(
    static_cast<int>(PopupEventType::SceneOpen) | static_cast<int>(PopupEventType::WindowsClosed));

static bool HasDailyReward(DailyRewardManager& daily) {
    return daily.CanClaimDailyReward() || daily.CanClaimMonthlyReward();
}
static bool OfferDailyReward(DailyRewardManager& daily) {
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->OnTjCustom("pop_up_window",
                              {{"daily_reward_pop_up", std::to_string(daily.MonthProgress())}});
    return daily.ShowWindow();
}

static void TellOfEvent(const char* activity) {
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->OnTjCustom("pop_up_window", {{"activity_pop_up", activity}});
}
static bool AnnounceStrike(StrikeEventManager& event) {
    TellOfEvent("Strike");
    return event.ShowEventStartWindow();
}
static bool AnnounceSubscribers(SubscribersEventManager& event) {
    TellOfEvent("Subscribers");
    return event.TryShowEventWindow(false);
}
static bool AnnounceTournament(TournamentsManager& tournament) {
    TellOfEvent("Tournament");
    return tournament.ShowTournamentStartWindow();
}
template <class M>
static bool IsNewEvent(M& event) {
    return !event.IsEventIntroduced() && event.IsEventActive() && event.IsContentReady();
}

static bool HasGiftForTasks() {
    const Ref<TaskManager> tasks = GameState::TryGetManager<TaskManager>();
    return tasks && tasks->ShouldShowTaskRewardWindow();
}
static std::string LastRestaurant() {
    return GameState::Instance().Get<ProgressController>().CurrentEpisode().KitchenName;
}

// The last level can be won after the last task, and the game halted during the show at the end.
static bool IsEverythingDone(RoomLevelManager& level) {
    const std::string restaurant = level.CurrentLevelId.RestaurantName();
    return restaurant == LastRestaurant() && level.IsNeedToShowEndOfContentWindow() &&
           GameState::Instance().Get<TasksController>().IsAllTasksCompleted(restaurant) && !HasGiftForTasks();
}

// The room is to be looked at first.
static bool HasJustArrived() {
    const Ref<BaseLevelManager> level = GameState::TryGetManager<BaseLevelManager>();
    return level && level->CurrentLevelId.IsNormalLevel() && level->CurrentLevelId.LevelIndex == 0;
}

// It can be opened, and nobody has looked at it yet.
static std::string NewRestaurant(const EpisodesManager& episodes) {
    for (const auto& [name, status] : episodes.GetEpisodeStatuses())
        if (episodes.IsEpisodeAttention(name)) return name;
    return "";
}
// The first time a lesson leads there.
static bool IsNextRestaurantWaiting(EpisodesManager& episodes) {
    return LastRestaurant() != ProgressController::FirstEpisode && !HasGiftForTasks() &&
           !NewRestaurant(episodes).empty();
}

void RoomPopupProcessor::Init() {
    CommonPopupProcessor::Init();
    _subscriptions.When<Scene_Initialized_Post>(this, &RoomPopupProcessor::OnSceneInitialized);
    _subscriptions.When<Scene_LoadCompleted_Post>(this, &RoomPopupProcessor::OnSceneOpened);
}
void RoomPopupProcessor::DeInit() {
    CommonPopupProcessor::DeInit();
    _subscriptions.End();
}

void RoomPopupProcessor::OnSceneInitialized() {
    const Ref<DialogManager> dialogs = GameState::TryGetManager<DialogManager>();
    const Ref<UiManager> hud = GameState::TryGetManager<UiManager>();
    const Ref<TaskCompleteActionsManager> actions = GameState::TryGetManager<TaskCompleteActionsManager>();
    _isHudHidden = dialogs && hud &&
                   (!dialogs->IsStartDialogShown() || dialogs->ShouldShowNextDialog() ||
                    (actions && actions->IsEndingDue()));
    if (_isHudHidden) UiExtensions::Hide(hud->GetAllUi(), true);
}
void RoomPopupProcessor::OnSceneOpened() {
    if (!std::exchange(_isHudHidden, false) || WindowManager::Current().HasWindows()) return;
    if (const Ref<UiManager> hud = GameState::TryGetManager<UiManager>())
        UiExtensions::OnWindowHidden(hud->GetAllUi());
}

template <class M>
static std::unique_ptr<PopupHandler> PopupOf(typename ManagerPopup<M>::Row row) {
    return std::make_unique<ManagerPopup<M>>(std::move(row));
}

void RoomPopupProcessor::RegisterHandlers() {
    using enum PopupEventType;
    RegisterHandler(
        PopupOf<DialogManager>({.Moments = All,
                                .Severity = PopupSeverity::Maximum,
                                .Priority = PopupPriority::Dialog,
                                .IsDue = [](DialogManager& dialogs) { return !dialogs.IsStartDialogShown(); },
                                .Show = [](DialogManager& dialogs) { return dialogs.ShowStartDialog(); }}));
    // Who was about to speak when the player left.
    RegisterHandler(PopupOf<DialogManager>(
        {.Moments = SceneOpen,
         .Severity = PopupSeverity::Maximum,
         .Priority = PopupPriority::Dialog,
         .IsDue = [](DialogManager& dialogs) { return dialogs.ShouldShowNextDialog(); },
         .Show = [](DialogManager& dialogs) { return dialogs.TryShowNextDialog(); }}));
    // The player left before it had ended. Of equals the last comes first.
    RegisterHandler(PopupOf<TaskCompleteActionsManager>(
        {.Moments = SceneOpen,
         .Severity = PopupSeverity::Maximum,
         .Priority = PopupPriority::Dialog,
         .IsDue = [](TaskCompleteActionsManager& actions) { return actions.IsEndingDue(); },
         .Show =
             [](TaskCompleteActionsManager& actions) {
                 actions.ShowEnding();
                 return true;
             }}));
    RegisterHandler(PopupOf<RoomLevelManager>({.Moments = All,
                                               .Severity = PopupSeverity::Mandatory,
                                               .Priority = PopupPriority::Dialog,
                                               .IsDue = &IsEverythingDone,
                                               .Show = [](RoomLevelManager& level) {
                                                   level.TryShowEndOfContentWindow();
                                                   return true;
                                               }}));
    RegisterHandler(PopupOf<DailyRewardManager>({.Moments = SceneOrWindowsClosed,
                                                 .Severity = PopupSeverity::Important,
                                                 .Priority = PopupPriority::DailyReward,
                                                 .IsDue = &HasDailyReward,
                                                 .Show = &OfferDailyReward}));
    RegisterHandler(
        PopupOf<TaskManager>({.Moments = SceneOpen,
                              .Severity = PopupSeverity::Normal,
                              .Priority = PopupPriority::TaskReward,
                              .IsDue = [](TaskManager& tasks) { return tasks.ShouldShowTaskRewardWindow(); },
                              .Show = [](TaskManager& tasks) { return tasks.TryShowRewardWindow(); }}));
    // What was earned when the game was halted, before a window could show it.
    RegisterHandler(
        PopupOf<TaskManager>({.Moments = SceneOpen,
                              .Severity = PopupSeverity::Normal,
                              .Priority = PopupPriority::TaskReward,
                              .IsDue = [](TaskManager&) { return Rewards().HasUncollectedRewards(false); },
                              .Show =
                                  [](TaskManager&) {
                                      CommonWindowsHelper::TryShowCommonRewardWindow(Engine::Callback<>());
                                      return true;
                                  }}));
    RegisterHandler(std::make_unique<UpgradeDeliveryPopupHandler>());
    RegisterHandler(std::make_unique<PurchaseResultPopupHandler>());
    // What lies on the blog's way is shown as soon as it is reached.
    RegisterHandler(PopupOf<BlogManager>({.Moments = All,
                                          .Severity = PopupSeverity::Important,
                                          .Priority = PopupPriority::PurchaseResult,
                                          .IsDue =
                                              [](BlogManager& blog) {
                                                  return blog.IsAvailable() &&
                                                         blog.ProgressManager()->IsAttention() &&
                                                         !HasJustArrived();
                                              },
                                          .Show =
                                              [](BlogManager& blog) {
                                                  blog.ShowBlogWindow();
                                                  return true;
                                              }}));
    RegisterHandler(PopupOf<InboxManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::InboxImportant,
         .IsDue =
             [](InboxManager& inbox) { return inbox.CanShowUnasked() && inbox.HasImportantUnreadMessages(); },
         .Show = [](InboxManager& inbox) { return inbox.ShowWindow(true); }}));
    RegisterHandler(PopupOf<EpisodesManager>({.Moments = All,
                                              .Severity = PopupSeverity::Normal,
                                              .Priority = PopupPriority::ImportantEventAnnouncement,
                                              .IsDue = &IsNextRestaurantWaiting,
                                              .Show = [](EpisodesManager& episodes) {
                                                  CommonWindowsHelper::TryShowEpisodesWindow(
                                                      NewRestaurant(episodes));
                                                  return true;
                                              }}));
    RegisterHandler(PopupOf<SubscribersEventManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Low,
         .Priority = PopupPriority::GenericEventAnnouncement,
         .IsDue = [](SubscribersEventManager& event) { return event.ShouldShowStartWindow(); },
         .Show = &AnnounceSubscribers}));
    RegisterHandler(PopupOf<SubscribersEventManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Normal,
         .Priority = PopupPriority::GenericEventReward,
         .IsDue = [](SubscribersEventManager& event) { return event.ShouldShowEndWindow(); },
         .Show = [](SubscribersEventManager& event) { return event.TryShowEventWindow(false); }}));
    RegisterTournaments();
    RegisterStrike();
    RegisterHandler(RecommendedUpgradePopup());
    RegisterHandler(std::make_unique<LoginResultPopupHandler>());
    RegisterHandler(LoginPromoPopup());
    RegisterHandler(RateDialogPopup());
    const Ref<PurchaseManager> purchases = GameState::TryGetManager<PurchaseManager>();
    if (const auto offers = purchases ? purchases->SpecialOffersManager() : nullptr)
        for (const SharedOffer& offer : offers->GetActiveSpecialOffers())
            RegisterHandler(std::make_unique<SpecialOfferPopupHandler>(offer));
}

void RoomPopupProcessor::RegisterStrike() {
    RegisterHandler(PopupOf<StrikeEventManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Normal,
         .Priority = PopupPriority::GenericEventReward,
         .IsDue = [](StrikeEventManager& event) { return event.HasRewardToReceive(); },
         .Show = [](StrikeEventManager& event) { return event.TryReceiveReward(); }}));
    const Ref<StrikeEventManager> strike = GameState::TryGetManager<StrikeEventManager>();
    const bool isNew = strike && !strike->IsEventIntroductionShown();
    RegisterHandler(PopupOf<StrikeEventManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = isNew ? PopupSeverity::Important : PopupSeverity::Low,
         .Priority = PopupPriority::GenericEventAnnouncement,
         .IsDue = [](StrikeEventManager& event) { return event.ShouldShowStartWindow(); },
         .Show = &AnnounceStrike}));
}
void RoomPopupProcessor::RegisterTournaments() {
    RegisterHandler(PopupOf<TournamentsManager>({.Moments = SceneOrWindowsClosed,
                                                 .Severity = PopupSeverity::Low,
                                                 .Priority = PopupPriority::GenericEventAnnouncement,
                                                 .IsDue = &IsNewEvent<TournamentsManager>,
                                                 .Show = &AnnounceTournament}));
    RegisterHandler(PopupOf<TournamentsManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::ImportantEventReward,
         .IsDue = [](TournamentsManager& tournament) { return tournament.CanClaimEntryReward(); },
         .Show = [](TournamentsManager& tournament) { return tournament.ShowTournamentStartWindow(); }}));
    RegisterHandler(PopupOf<TournamentsManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::GenericEventReward,
         .IsDue =
             [](TournamentsManager& tournament) {
                 return tournament.IsEntryRewardClaimed() && tournament.HasUnrewardedProgress();
             },
         .Show = [](TournamentsManager& tournament) { return tournament.ShowTournamentRatingWindow(); }}));
    RegisterHandler(PopupOf<StarTournamentManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::ImportantEventAnnouncement,
         .IsDue = &IsNewEvent<StarTournamentManager>,
         .Show = [](StarTournamentManager& tournament) { return tournament.ShowTournamentStartWindow(); }}));
    RegisterHandler(PopupOf<StarTournamentManager>(
        {.Moments = SceneOrWindowsClosed,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::GenericEventReward,
         .IsDue = [](StarTournamentManager& tournament) { return tournament.HasUnrewardedProgress(); },
         .Show =
             [](StarTournamentManager& tournament) {
                 return tournament.ShowTournamentRatingWindow(!tournament.HasTournamentReward());
             }}));
}

}  // namespace Zadodir
