#include "game/ui/popups/PopupProcessor.h"

#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/events/SceneEvents.h"
#include "game/events/WindowEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/inbox/InboxManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/windows/UpgradePopups.h"
#include "game/publisher/VelkManager.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/room/tasks/TasksController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

static RewardsController& Rewards() {
    return GameState::Instance().RewardsController();
}

static bool HasAll(PopupEventType flags, PopupEventType wanted) {
    return (static_cast<int>(flags) & static_cast<int>(wanted)) == static_cast<int>(wanted);
}

int PopupHandler::GetTotalPriority() const {
    return static_cast<int>(Severity()) + static_cast<int>(Priority());
}

bool PopupHandler::TutorialActive() {
    Ref<TutorialsManager> tutorials = GameState::TryGetManager<TutorialsManager>(true);
    return tutorials && tutorials->IsActiveTutorial();
}

void CommonPopupProcessor::Init() {
    RegisterHandlers();
    EventManager::Subscribe<Window_Hide>(this, &CommonPopupProcessor::OnWindowHide);
    EventManager::Subscribe<Scene_LoadCompleted_Post>(this, &CommonPopupProcessor::OnSceneOpen);
}

void CommonPopupProcessor::DeInit() {
    for (const auto& [priority, handler] : _handlers) {
        handler->DeInit();
        handler->OnEventTrigger.CleanUp();
    }
    EventManager::Unsubscribe<Window_Hide>(this, &CommonPopupProcessor::OnWindowHide);
    EventManager::Unsubscribe<Scene_LoadCompleted_Post>(this, &CommonPopupProcessor::OnSceneOpen);
}

void CommonPopupProcessor::RegisterHandler(std::unique_ptr<PopupHandler> handler) {
    if (!handler) return;
    PopupHandler& added = *_owned.emplace_back(std::move(handler));
    added.Init();
    if (HasAll(added.EventTypeFlags(), PopupEventType::ByEvent))
        added.OnEventTrigger.Subscribe(this, &CommonPopupProcessor::OnHandlerEvent);
    Add(_handlers, &added);
}

void CommonPopupProcessor::Add(List& list, const Ref<PopupHandler>& handler) {
    int key = handler->GetTotalPriority();
    while (list.contains(key)) ++key;
    list.emplace(key, handler);
}

bool CommonPopupProcessor::CanShowWindow() const {
    const bool hasWindows = WindowManager::Exists() && WindowManager::Current().HasWindows();
    return !hasWindows && !PopupHandler::TutorialActive();
}

void CommonPopupProcessor::OnWindowHide() {
    if (WindowManager::Exists() && WindowManager::Current().HasWindows()) return;
    // Only what answers both: a daily reward, say, waits for the next scene rather than follow the shop.
    TryShowPopup(static_cast<PopupEventType>(static_cast<int>(PopupEventType::WindowsClosed) |
                                             static_cast<int>(PopupEventType::ByEvent)));
}

void CommonPopupProcessor::OnHandlerEvent(const Ref<PopupHandler>& handler) {
    if (!handler) return;
    if (CanShowWindow()) {
        handler->TryShow();
        return;
    }
    if (std::ranges::none_of(_eventHandlers, [&](const auto& each) { return each.second == handler; }))
        Add(_eventHandlers, handler);
}

void CommonPopupProcessor::TryShowPopup(PopupEventType trigger) {
    if (PopupHandler::TutorialActive()) return;
    const size_t count = std::max(_handlers.size(), _eventHandlers.size());
    for (size_t skip = 0; skip <= count; ++skip)
        if (TryShowPopup(trigger, skip)) return;
}

bool CommonPopupProcessor::TryShowPopup(PopupEventType trigger, size_t skipCount) {
    Ref<PopupHandler> waiting = GetPriorityHandlerFrom(_eventHandlers, trigger, skipCount);
    Ref<PopupHandler> registered = GetPriorityHandlerFrom(_handlers, trigger, skipCount);
    if (!waiting || waiting->GetTotalPriority() <= (registered ? registered->GetTotalPriority() : 0))
        return registered && registered->TryShow();
    const bool shown = waiting->TryShow();
    std::erase_if(_eventHandlers, [&](const auto& each) { return each.second == waiting; });
    return shown;
}

// The first that is due, without a look at the first `skipCount` of the list.
Ref<PopupHandler> CommonPopupProcessor::GetPriorityHandlerFrom(const List& list, PopupEventType trigger,
                                                               size_t skipCount) {
    for (const auto& [priority, handler] : list) {
        if (skipCount > 0)
            --skipCount;
        else if (HasAll(handler->EventTypeFlags(), trigger) && handler->ShouldShow())
            return handler;
    }
    return nullptr;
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

static bool HasGiftForTasks() {
    const Ref<TaskManager> tasks = GameState::TryGetManager<TaskManager>();
    return tasks && tasks->ShouldShowTaskRewardWindow();
}
static std::string LastRestaurant() {
    return GameState::Instance().ProgressController().CurrentEpisode().KitchenName;
}

// The last level can be won after the last task, and the game halted during the show at the end.
static bool IsEverythingDone(RoomLevelManager& level) {
    const std::string restaurant = level.CurrentLevelId.RestaurantName();
    return restaurant == LastRestaurant() && level.IsNeedToShowEndOfContentWindow() &&
           GameState::Instance().TasksController().IsAllTasksCompleted(restaurant) && !HasGiftForTasks();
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
    EventManager::Subscribe<Scene_Initialized_Post>(this, &RoomPopupProcessor::OnSceneInitialized);
    EventManager::Subscribe<Scene_LoadCompleted_Post>(this, &RoomPopupProcessor::OnSceneOpened);
}
void RoomPopupProcessor::DeInit() {
    CommonPopupProcessor::DeInit();
    EventManager::Unsubscribe<Scene_Initialized_Post>(this, &RoomPopupProcessor::OnSceneInitialized);
    EventManager::Unsubscribe<Scene_LoadCompleted_Post>(this, &RoomPopupProcessor::OnSceneOpened);
}

void RoomPopupProcessor::OnSceneInitialized() {
    const Ref<DialogManager> dialogs = GameState::TryGetManager<DialogManager>();
    const Ref<UiManager> hud = GameState::TryGetManager<UiManager>();
    _isHudHidden = dialogs && hud && (!dialogs->IsStartDialogShown() || dialogs->ShouldShowNextDialog());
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
    // What lies on the blog's way is shown as soon as it is reached.
    RegisterHandler(PopupOf<BlogManager>(
        {.Moments = All,
         .Severity = PopupSeverity::Important,
         .Priority = PopupPriority::PurchaseResult,
         .IsDue =
             [](BlogManager& blog) { return blog.IsAvailable() && blog.ProgressManager()->IsAttention(); },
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
    RegisterHandler(RecommendedUpgradePopup());
}

}  // namespace Zadodir
