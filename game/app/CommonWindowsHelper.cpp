#include "game/ui/windows/CommonWindowsHelper.h"

#include "game/app/LoadingErrorWindow.h"
#include "game/app/SavingFailedPopup.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/account/LoginWindows.h"
#include "game/meta/blog/windows/BlogEndEpisodeWindow.h"
#include "game/meta/episodes/EpisodesWindow.h"
#include "game/meta/events/star_tournament/windows/StarTournamentRatingWindow.h"
#include "game/meta/events/star_tournament/windows/StarTournamentWindows.h"
#include "game/meta/events/strike/StrikeEventWindows.h"
#include "game/meta/events/tournaments/windows/TournamentHintWindow.h"
#include "game/meta/events/tournaments/windows/TournamentRatingWindow.h"
#include "game/meta/events/tournaments/windows/TournamentRewardWindow.h"
#include "game/meta/events/tournaments/windows/TournamentStartWindow.h"
#include "game/meta/inbox/InboxWindow.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/meta/settings/NameWindow.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/meta/shop/windows/PurchaseWindows.h"
#include "game/meta/shop/windows/ShopWindow.h"
#include "game/meta/shop/windows/SpecialOfferWindow.h"
#include "game/meta/vanity/windows/VanityItemsWindow.h"
#include "game/meta/vanity/windows/VisitorAnimationsPreview.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/windows/ExitConfirmationWindow.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

CommonWindowsHelper::CommonWindowsHelper() {
    _subscriptions.When<Window_Hide>(this, &CommonWindowsHelper::OnWindowHide);
}

CommonWindowsHelper::~CommonWindowsHelper() = default;

void CommonWindowsHelper::UseProcessor(std::unique_ptr<CommonPopupProcessor> processor) {
    PopupProcessor = std::move(processor);
    PopupProcessor->Init();
    PopupProcessor->RegisterHandler(std::make_unique<SavingFailedPopup>());
}

void CommonWindowsHelper::DeInit() {
    BaseManager::DeInit();
    if (PopupProcessor) PopupProcessor->DeInit();
}

// ---- The ways to open a window

void CommonWindowsHelper::ShowWindow(const WindowType& type,
                                     const std::function<void(BaseWindow&)>& init) try {
    WindowManager::Current().ShowWindow(type, [init](Engine::Component& component) {
        auto& window = dynamic_cast<BaseWindow&>(component);
        if (Engine::Ref<PauseController> pause = PauseController::Instance())
            pause->PauseBy(*window.Controller());
        init(window);
    });
} catch (const std::exception& failure) {
    Tarvik::Log::TraceException(failure, true);
    throw;
}

static void FillAndShow(BaseWindow& window) {
    window.Init();
    window.Controller()->Show();
}

void CommonWindowsHelper::Open(const std::string& windowName) {
    ShowWindow({windowName}, FillAndShow);
}

bool CommonWindowsHelper::TryOpenForEvent(const char* windowName, bool fromWindow,
                                          const std::function<void()>& onShown) {
    WindowManager& windows = WindowManager::Current();
    const WindowType type{windowName};
    if ((windows.HasWindows() && !fromWindow) || !windows.IsWindowBundleLoaded(type)) return false;
    windows.ShowWindow(type, [onShown](Engine::Component& component) {
        FillAndShow(dynamic_cast<BaseWindow&>(component));
        if (onShown) onShown();
    });
    return true;
}

bool CommonWindowsHelper::TryShowSubscribersEventWindow(bool fromWindow,
                                                        const std::function<void()>& onShown) {
    return TryOpenForEvent("SubscribersEventWindow", fromWindow, onShown);
}

bool CommonWindowsHelper::TryShowStrikeLeaveLevelWindow(BoosterType booster,
                                                        Engine::Ref<ILoseByLimitFixable> fixable,
                                                        LevelLimitType limit) {
    if (!IsWindowDownloaded<StrikeLeaveLevelWindow>()) return false;
    WindowManager::Current().ShowWindow<StrikeLeaveLevelWindow>([=](StrikeLeaveLevelWindow& window) {
        window.Setup(booster, fixable, limit);
        window.Init();
    });
    return true;
}

void CommonWindowsHelper::HideWindow() {
    if (auto start = WindowManager::Current().ActiveWindow<StartLevelWindow>()) start->ClearHideAction();
    TryToHideAllWindows();
}

// ---- Messages

void CommonWindowsHelper::ShowErrorWindow(ErrorWindowType type, const std::string& errorText,
                                          const std::string& devErrorText, bool showSupport,
                                          const Engine::Callback<>& hideAction) {
    ShowWindow<ErrorWindow>([=](ErrorWindow& window) {
        window.Setup(type, errorText, devErrorText, showSupport, hideAction);
        window.Controller()->Show();
    });
}

// Other windows lie below the loading screen, so the error window doesn't belong to `WindowManager`.
void CommonWindowsHelper::TryShowLoadingErrorWindow(const std::string& errorText, bool isDiskFull) {
    LoadingErrorWindow::Open(errorText, isDiskFull);
}

void CommonWindowsHelper::ShowWindowLoadingError() {
    ShowErrorWindow(ErrorWindowType::GameError, "", "Error in window initialization", false,
                    [] { BrothwickContext::Instance().LoadingService().GoEntryPoint(false); });
}

void CommonWindowsHelper::TryShowNoticeWindow(const std::string& messageString, bool showButton,
                                              const Engine::Callback<>& hideAction) {
    ShowWindow<NoticeWindow>([=](NoticeWindow& window) {
        window.SetupMessage(messageString, showButton);
        window.SetupHideAction(hideAction);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowDummyWindow() {
    TryShowNoticeWindow(LocaleController::Translate("Windows.DummyWindow.Description"), false);
}

void CommonWindowsHelper::TryShowShopMomentOfNeedWindow(CurrencyType type, int32_t missing) {
    const Engine::Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    if (const Engine::Ref<ShopWindow> open = top ? top->Get<ShopWindow>() : nullptr) {
        if (!PopupHandler::TutorialActive()) open->ShowCurrency(type);
        return;
    }
    ShowWindow<ShopWindow>([=](ShopWindow& window) {
        window.Init(type == CurrencyType::Soft ? 0 : missing);
        if (type == CurrencyType::Soft && missing > 0) window.ShowCurrency(type);
    });
}

void CommonWindowsHelper::TryShowPurchaseErrorWindow(const std::shared_ptr<const PurchaseInfo>& purchase,
                                                     PurchaseFailReason reason) {
    ShowWindow<PurchaseErrorWindow>([=](PurchaseErrorWindow& window) {
        window.Init();
        window.Setup(purchase, reason);
    });
}

void CommonWindowsHelper::TryShowPurchaseConfirmWindow(const std::string& localeNode,
                                                       const CurrencyPrice& price,
                                                       const std::function<bool()>& confirmAction) {
    ShowWindow<PurchaseConfirmWindow>([=](PurchaseConfirmWindow& window) {
        window.Controller()->Show();
        window.Setup(localeNode, price, confirmAction);
    });
}

bool CommonWindowsHelper::TryShowSpecialOfferWindow(const std::shared_ptr<const SpecialOfferInfo>& offer) {
    const auto view = GameState::Instance().Get<SpecialOffersController>().TryGetSpecialOfferView(offer);
    if (HasAnyWindows() || !view || view->Window.empty() || offer->View == SpecialOfferViewInfo::NoAdsPack)
        return false;
    ShowWindow<SpecialOfferWindow>([=](SpecialOfferWindow& window) {
        window.Init(offer);
        window.Controller()->Show();
    });
    return true;
}

void CommonWindowsHelper::TryShowOfferClosingConfirmationWindow(
    const std::shared_ptr<const SpecialOfferInfo>& offer) {
    ShowWindow<OfferClosingConfirmationWindow>([=](OfferClosingConfirmationWindow& window) {
        window.Init(offer);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowExitConfirmationWindow() {
    Open("ExitConfirmationWindow");
}

// ---- The features' windows

void CommonWindowsHelper::TryShowBoosterWindow(BoosterType type, bool isMomentOfNeed) {
    ShowWindow<BoosterWindow>([=](BoosterWindow& window) {
        window.InitWindow(type, isMomentOfNeed);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowBlogEndEpisodeWindow(const Engine::Callback<>& completeAction,
                                                      int32_t spendSoft, int32_t addBlogXp,
                                                      const std::string& step0Text,
                                                      const std::string& step1Text) {
    ShowWindow<BlogEndEpisodeWindow>([=](BlogEndEpisodeWindow& window) {
        window.Init(completeAction, spendSoft, addBlogXp, step0Text, step1Text);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowEpisodesWindow(const std::string& episodeName) {
    ShowWindow<EpisodesWindow>([=](EpisodesWindow& window) {
        window.Init(episodeName);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowInboxWindow(bool focusOnImportant) {
    ShowWindow<InboxWindow>([=](InboxWindow& window) {
        window.Setup(focusOnImportant);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction) {
    ShowWindow<LoginWindow>([=](LoginWindow& window) { window.Setup(isPromo, cancelAction); });
}

void CommonWindowsHelper::ShowLoginResult(bool isLogout) {
    ShowWindow<LoginResultWindow>([=](LoginResultWindow& window) {
        window.Setup(isLogout);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowLogoutConfirmWindow(const Engine::Callback<>& confirmAction) {
    ShowWindow<LogoutConfirmWindow>([=](LogoutConfirmWindow& window) { window.Setup(confirmAction); });
}

void CommonWindowsHelper::TryShowNameWindow(bool showCloseButton, const Engine::Callback<>& hideAction) {
    ShowWindow<NameWindow>([=](NameWindow& window) { window.ShowWindow(hideAction, showCloseButton); });
}

void CommonWindowsHelper::TryShowVanityItemsWindow(const Engine::Callback<>& hideAction) {
    ShowWindow<VanityItemsWindow>([=](VanityItemsWindow& window) { window.ShowWindow(hideAction); });
}

void CommonWindowsHelper::TryShowVisitorsPreviewWindow(const std::string& visitorName) {
    ShowWindow<VisitorPreviewWindow>([=](VisitorPreviewWindow& window) { window.ShowWindow(visitorName); });
}

// ---- Tournaments

bool CommonWindowsHelper::TryShowTournamentStartWindow() {
    return TryOpenForEvent<TournamentStartWindow>([](TournamentStartWindow& window) { window.Setup(); });
}
bool CommonWindowsHelper::TryShowTournamentRatingWindow() {
    return TryOpenForEvent<TournamentRatingWindow>([](TournamentRatingWindow& window) { window.Setup(); });
}
bool CommonWindowsHelper::TryShowTournamentHintWindow(const Engine::Callback<>& onHide) {
    return TryOpenForEvent<TournamentHintWindow>(
        [onHide](TournamentHintWindow& window) { window.TryShow(onHide); });
}

bool CommonWindowsHelper::TryShowStarTournamentStartWindow() {
    return TryOpenForEvent<StarTournamentStartWindow>(
        [](StarTournamentStartWindow& window) { window.Setup({}); });
}
bool CommonWindowsHelper::TryShowStarTournamentRatingWindow(bool moonTournament) {
    return TryOpenForEvent<StarTournamentRatingWindow>(
        [moonTournament](StarTournamentRatingWindow& window) { window.Setup(moonTournament); });
}
bool CommonWindowsHelper::TryShowStarTournamentHintWindow(bool isMoon, const Engine::Callback<bool>& onHide) {
    return TryOpenForEvent<StarTournamentHintWindow>(
        [isMoon, onHide](StarTournamentHintWindow& window) { window.Setup(isMoon, onHide); });
}

bool CommonWindowsHelper::TryShowTournamentGroupRewardWindow(const std::string& localeId) {
    if (!IsWindowDownloaded<TournamentRewardWindow>()) return false;
    ShowWindow<TournamentRewardWindow>([localeId](TournamentRewardWindow& window) {
        window.Init();
        window.SetupGroupReward(localeId);
        window.Controller()->Show();
    });
    return true;
}
bool CommonWindowsHelper::TryShowTournamentFinalRewardWindow(
    const std::string& localeId, const std::function<void(TournamentRewardWindow&)>& postInitAction) {
    if (!IsWindowDownloaded<TournamentRewardWindow>()) return false;
    ShowWindow<TournamentRewardWindow>([=](TournamentRewardWindow& window) {
        window.Init();
        if (postInitAction) postInitAction(window);
        window.SetupFinalReward(localeId);
        window.Controller()->Show();
    });
    return true;
}

// ---- Rewards

void CommonWindowsHelper::TryShowCommonRewardWindow(const Engine::Callback<>& hideAction,
                                                    const std::string& titleId) {
    ShowWindow<CommonRewardWindow>([=](CommonRewardWindow& window) {
        window.Init();
        if (!titleId.empty()) window.Title->SetupId(titleId);
        window.SetupHideAction(hideAction);
        window.Controller()->Show();
    });
}

void CommonWindowsHelper::TryShowCommonRewardWindow(const std::vector<std::shared_ptr<RewardItem>>& rewards) {
    ShowWindow<CommonRewardWindow>([=](CommonRewardWindow& window) {
        window.Init();
        window.InitReward(rewards);
        window.Controller()->Show();
    });
}

template <class T>
static void ShowBox(const std::string& localeId, GiftBoxType boxType,
                    const std::function<void(BoxRewardWindow&)>& action,
                    const Engine::Callback<>& hideAction) {
    CommonWindowsHelper::ShowWindow<T>([=](T& window) {
        window.Init();
        window.Setup(localeId, boxType);
        if (hideAction) window.Controller()->Hidden().Then([hideAction] { hideAction(); });
        window.Controller()->Show();
        if (action) action(window);
    });
}
void CommonWindowsHelper::TryShowBoxRewardWindow(const std::string& localeId, GiftBoxType boxType,
                                                 const std::function<void(BoxRewardWindow&)>& action,
                                                 const Engine::Callback<>& hideAction) {
    ShowBox<BoxRewardWindow>(localeId, boxType, action, hideAction);
}
void CommonWindowsHelper::TryShowStarTournamentRewardWindow(
    const std::string& localeId, GiftBoxType boxType, const std::function<void(BoxRewardWindow&)>& action,
    const Engine::Callback<>& hideAction) {
    ShowBox<StarTournamentRewardWindow>(localeId, boxType, action, hideAction);
}

}  // namespace Zadodir
