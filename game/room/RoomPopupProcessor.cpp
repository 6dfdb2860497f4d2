#include "game/room/RoomPopupProcessor.h"

#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/account/LoginPopups.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/daily/DailyRewardManager.h"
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
#include "game/publisher/PublisherStatistics.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/tasks/ProgressUI.h"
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
static void TellOfDailyReward(DailyRewardManager& daily) {
    TellPublisher("pop_up_window", {{"daily_reward_pop_up", std::to_string(daily.MonthProgress())}});
}
static auto TellOfEvent(const char* activity) {
    return [activity](auto&) { TellPublisher("pop_up_window", {{"activity_pop_up", activity}}); };
}
static bool ShowSubscribers(SubscribersEventManager& event) {
    return event.TryShowEventWindow(false);
}
template <class M>
static bool IsNewEvent(M& event) {
    return !event.IsEventIntroduced() && event.IsEventActive() && event.IsContentReady();
}

// Whether the end-of-content window is due.
static bool IsEverythingDone(RoomLevelManager& level) {
    const std::string restaurant = level.CurrentLevelId.RestaurantName();
    const GameState& state = GameState::Instance();
    const Ref<TaskManager> tasks = TaskManager::Instance();
    return restaurant == state.Get<ProgressController>().CurrentEpisode().KitchenName &&
           level.IsNeedToShowEndOfContentWindow() &&
           state.Get<TasksController>().IsAllTasksCompleted(restaurant) &&
           !(tasks && tasks->ShouldShowTaskRewardWindow());
}

static bool HasBlogNews(BlogManager& blog) {
    return blog.IsAvailable() && blog.ProgressManager()->IsAttention();
}

void RoomPopupProcessor::Init() {
    CommonPopupProcessor::Init();
    _subscriptions.When<Scene_Initialized_Post>(this, &RoomPopupProcessor::OnSceneInitialized);
    _subscriptions.When<Scene_LoadCompleted_Post>(this, &RoomPopupProcessor::OnSceneOpened);
}
void RoomPopupProcessor::OnSceneInitialized() {
    const Ref<DialogManager> dialogs = DialogManager::Instance();
    const Ref<UiManager> hud = UiManager::Instance();
    const Ref<TaskCompleteActionsManager> actions = TaskCompleteActionsManager::Instance();
    _isHudHidden = dialogs && hud &&
                   (!dialogs->IsStartDialogShown() || dialogs->ShouldShowNextDialog() ||
                    (actions && actions->IsEndingDue()));
    if (_isHudHidden) UiExtensions::Hide(hud->GetAllUi(), true);
}
void RoomPopupProcessor::OnSceneOpened() {
    _leftoversLater->WatchesWindows = _leftoversLater->ShouldShow();
    if (_leftoversLater->WatchesWindows && PopupHandler::TutorialActive()) OfferLater();
    if (!std::exchange(_isHudHidden, false) || WindowManager::Current().HasWindows()) return;
    if (const Ref<UiManager> hud = UiManager::Instance()) UiExtensions::OnWindowHidden(hud->GetAllUi());
}

// The player sees a repair before any window that follows.
void RoomPopupProcessor::OnWindowGone() {
    IsRoomChanging() ? OfferLater() : CommonPopupProcessor::OnWindowGone();
}
void RoomPopupProcessor::OfferLater() {
    if (!_later.IsRunning()) _later = Engine::Tasks::Current().Start(this, OfferWhenStill());
}
// Neither a tutorial that is skipped nor a repair closes a window at its end.
Engine::Task RoomPopupProcessor::OfferWhenStill() {
    while (PopupHandler::TutorialActive() || IsRoomChanging()) {
        co_await Engine::NextFrame();
    }
    if (!BrothwickContext::Instance().LoadingService().LoadingInProcess())
        CommonPopupProcessor::OnWindowGone();
}

bool RoomPopupProcessor::IsRoomChanging() {
    const Ref<ImprovementEffectsManager> effects = ImprovementEffectsManager::Instance();
    const Ref<ProgressUI> progress = UiManager::FindUi<ProgressUI>();
    return (effects && effects->IsAnyEffectActive()) || (progress && progress->IsShown());
}

// ---- Helpers -------------------------------------------------------------------------------------------

// A `show` that returns nothing counts as successful.
template <class M, class Show>
PopupHandler& RoomPopupProcessor::Offer(PopupEventType moments, PopupSeverity severity,
                                        PopupPriority priority, std::function<bool(M&)> isDue, Show show,
                                        std::function<void(M&)> tell) {
    const auto open = [show](M& manager) {
        if constexpr (std::is_void_v<std::invoke_result_t<Show, M&>>)
            return std::invoke(show, manager), true;
        else
            return std::invoke(show, manager);
    };
    using Popup = ManagerPopup<M>;
    auto popup = std::make_unique<Popup>(typename Popup::Row{moments, severity, priority, isDue, open, tell});
    PopupHandler& offered = *popup;
    RegisterHandler(std::move(popup));
    return offered;
}

// The order matters: of popups with the same severity and priority, the one registered later is asked first.
void RoomPopupProcessor::RegisterHandlers() {
    RegisterStory();
    RegisterGifts();
    RegisterNews();
    RegisterSubscribers();
    RegisterStrike();
    RegisterTournaments();
    RegisterHandler(RecommendedUpgradePopup());
    RegisterHandler(std::make_unique<LoginResultPopupHandler>());
    RegisterHandler(LoginPromoPopup());
    RegisterHandler(RateDialogPopup());
    if (const auto offers = PurchaseManager::SpecialOffersManager())
        for (const SharedOffer& offer : offers->GetActiveSpecialOffers())
            RegisterHandler(std::make_unique<SpecialOfferPopupHandler>(offer));
}

using enum PopupEventType;
using enum PopupSeverity;

void RoomPopupProcessor::RegisterStory() {
    Offer<DialogManager>(All, Maximum, PopupPriority::Dialog, std::not_fn(&DialogManager::IsStartDialogShown),
                         &DialogManager::ShowStartDialog);
    _leftovers.push_back(
        &Offer<DialogManager>(SceneOpen, Maximum, PopupPriority::Dialog, &DialogManager::ShouldShowNextDialog,
                              [](DialogManager& dialogs) { return dialogs.TryShowNextDialog(); }));
    // The ending of the restaurant, if the player left before it was over.
    _leftovers.push_back(&Offer<TaskCompleteActionsManager>(SceneOpen, Maximum, PopupPriority::Dialog,
                                                            &TaskCompleteActionsManager::IsEndingDue,
                                                            &TaskCompleteActionsManager::ShowEnding));
    Offer<RoomLevelManager>(All, Mandatory, PopupPriority::Dialog, &IsEverythingDone,
                            &RoomLevelManager::TryShowEndOfContentWindow);
}

void RoomPopupProcessor::RegisterGifts() {
    Offer<DailyRewardManager>(SceneOrWindowsClosed, Important, PopupPriority::DailyReward, &HasDailyReward,
                              &DailyRewardManager::ShowWindow, &TellOfDailyReward);
    PopupHandler& repairs =
        Offer<TaskManager>(SceneOpen, Normal, PopupPriority::TaskReward,
                           &TaskManager::ShouldShowTaskRewardWindow, &TaskManager::TryShowRewardWindow);
    // Rewards that are still due, such as after the game was killed. Their popup comes before the daily
    // reward, whose claim would credit them unseen.
    PopupHandler& rewards = Offer<TaskManager>(
        SceneOpen, Important, PopupPriority::PurchaseResult,
        [](TaskManager&) { return Rewards().HasUncollectedRewards(false); },
        [](TaskManager&) { CommonWindowsHelper::TryShowCommonRewardWindow(); });
    _leftovers.insert(_leftovers.end(), {&rewards, &repairs});
    const auto isDue = [](PopupHandler* each) { return each->ShouldShow(); };
    _leftoversLater = &Offer<TaskManager>(
        None, Lowest, PopupPriority::TaskReward,
        [=, this](TaskManager&) { return std::ranges::any_of(_leftovers, isDue); },
        [=, this](TaskManager&) {
            if (!CanShowWindow()) return false;
            std::ranges::any_of(_leftovers, [=](auto each) { return isDue(each) && each->TryShow(); });
            return false;  // another one may be due when the shown one has closed
        });
    RegisterHandler(std::make_unique<UpgradeDeliveryPopupHandler>());
    RegisterHandler(std::make_unique<PurchaseResultPopupHandler>());
}

void RoomPopupProcessor::RegisterNews() {
    Offer<BlogManager>(All, Important, PopupPriority::PurchaseResult, &HasBlogNews,
                       [](BlogManager&) { BlogManager::ShowBlogWindow(); });
    Offer<InboxManager>(
        SceneOrWindowsClosed, Important, PopupPriority::InboxImportant,
        [](InboxManager& inbox) { return inbox.CanShowUnasked() && inbox.HasImportantUnreadMessages(); },
        [](InboxManager& inbox) { return inbox.ShowWindow(true); });
}

void RoomPopupProcessor::RegisterSubscribers() {
    using Event = SubscribersEventManager;
    Offer<Event>(SceneOrWindowsClosed, Low, PopupPriority::GenericEventAnnouncement,
                 &Event::ShouldShowStartWindow, &ShowSubscribers, TellOfEvent("Subscribers"))
        .WatchesWindows = true;
    Offer<Event>(SceneOrWindowsClosed, Normal, PopupPriority::GenericEventReward, &Event::ShouldShowEndWindow,
                 &ShowSubscribers)
        .WatchesWindows = true;
}

void RoomPopupProcessor::RegisterStrike() {
    using Event = StrikeEventManager;
    Offer<Event>(SceneOrWindowsClosed, Normal, PopupPriority::GenericEventReward, &Event::HasRewardToReceive,
                 &Event::TryReceiveReward);
    const Ref<Event> strike = GameState::TryGetManager<Event>();
    const bool isNew = strike && !strike->IsEventIntroductionShown();
    Offer<Event>(SceneOrWindowsClosed, isNew ? Important : Low, PopupPriority::GenericEventAnnouncement,
                 &Event::ShouldShowStartWindow, &Event::ShowEventStartWindow, TellOfEvent("Strike"));
}

void RoomPopupProcessor::RegisterTournaments() {
    using League = TournamentsManager;
    Offer<League>(SceneOrWindowsClosed, Low, PopupPriority::GenericEventAnnouncement, &IsNewEvent<League>,
                  &League::ShowTournamentStartWindow, TellOfEvent("Tournament"));
    Offer<League>(SceneOrWindowsClosed, Important, PopupPriority::ImportantEventReward,
                  &League::CanClaimEntryReward, &League::ShowTournamentStartWindow);
    Offer<League>(
        SceneOrWindowsClosed, Important, PopupPriority::GenericEventReward,
        [](League& league) { return league.IsEntryRewardClaimed() && league.HasRewardToTake(); },
        &League::ShowTournamentRatingWindow);

    using Stars = StarTournamentManager;
    Offer<Stars>(SceneOrWindowsClosed, Important, PopupPriority::ImportantEventAnnouncement,
                 &IsNewEvent<Stars>, &Stars::ShowTournamentStartWindow);
    Offer<Stars>(
        SceneOrWindowsClosed, Important, PopupPriority::GenericEventReward,
        [](Stars& stars) { return stars.HasTournamentReward() || stars.HasGlobalLeaderboardReward(); },
        [](Stars& stars) { return stars.ShowTournamentRatingWindow(!stars.HasTournamentReward()); });
}

}  // namespace Zadodir
