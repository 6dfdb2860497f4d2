// Opens the game's windows. Rooms, kitchens and the strike event have derived classes.
//
// A new window that needs only its Init is opened with Open("NewWindow"). One with arguments gets a function here,
// which is defined in game/app/.
#pragma once

#include "framework/events/Subscriptions.h"
#include "framework/logger/Log.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/BaseManager.h"
#include "game/ui/popups/PopupProcessor.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

struct CurrencyPrice;
struct PurchaseInfo;
struct SpecialOfferInfo;
struct Window_Hide;
class BoxRewardWindow;
class ILoseByLimitFixable;
class RewardItem;
class TournamentRewardWindow;
enum class CurrencyType : int32_t;
enum class ErrorWindowType : int32_t;
enum class GiftBoxType : int32_t;
enum class PurchaseFailReason : int32_t;

class CommonWindowsHelper : public SceneManager<CommonWindowsHelper> {
public:
    std::unique_ptr<CommonPopupProcessor> PopupProcessor;

    CommonWindowsHelper();
    ~CommonWindowsHelper() override;
    void Init() { InitPopupProcessor(); }
    void DeInit() override;

    // ---- Ways to open a window. `init` sets it up and shows it.

    // Pauses the kitchen's clock. In a kitchen, this pause ends when the window has hidden. Elsewhere it
    // lasts until the next room or kitchen begins.
    template <class T>
    static void ShowWindow(WindowManager::Init<T> init = {}) {
        ShowWindow(WindowType::Of<T>(), [init = std::move(init)](BaseWindow& window) {
            if (init) init(static_cast<T&>(window));
        });
    }
    // Opens a window by the name of its class, after calling its Init.
    static void Open(const std::string& windowName);
    // Opens the window now, or when all others have closed, unless something already waits for that.
    template <class T>
    static void ShowOrEnqueueSingleWindow(WindowManager::Init<T> init = {}) {
        WindowManager::Current().ShowOrEnqueueSingleWindow<T>(std::move(init));
    }

    // Windows in bundles that aren't downloaded yet can't be opened.
    template <class T>
    static bool IsWindowDownloaded() {
        return WindowManager::Current().IsWindowBundleLoaded<T>();
    }
    template <class T>
    static void DownloadWindowBundle() {
        WindowManager::Current().PreloadWindowBundle<T>();
    }

    static bool HasAnyWindows() { return WindowManager::Current().CurrentWindow().IsAlive(); }
    static void TryToHideAllWindows(const std::function<void()>& callback = {}) {
        WindowManager::Current().TryToHideAllWindows(callback);
    }
    // Closes the windows. In a kitchen, StartLevelWindow's close button also exits the level; HideWindow
    // doesn't.
    static void HideWindow();

    // ---- Messages
    // An empty `errorText` is replaced by the usual text for the type of error.
    static void ShowErrorWindow(ErrorWindowType type, const std::string& errorText = "",
                                const std::string& devErrorText = "", bool showSupport = false,
                                const Engine::Callback<>& hideAction = {});
    // For a scene that could not be opened. The window's button goes to the entry scene.
    static void TryShowLoadingErrorWindow(const std::string& errorText, bool isDiskFull);
    // For a window that failed to open. After this message, the game goes to the entry scene.
    static void ShowWindowLoadingError();
    static void TryShowNoticeWindow(const std::string& messageString, bool showButton,
                                    const Engine::Callback<>& hideAction = {});
    static void TryShowDummyWindow();  // a placeholder for features that don't exist yet
    static void TryShowExitConfirmationWindow();

    // ---- Rewards. Outstanding rewards are credited; they are also shown, unless others are given.
    static void TryShowCommonRewardWindow(const Engine::Callback<>& hideAction = {},
                                          const std::string& titleId = "");
    static void TryShowCommonRewardWindow(const std::vector<std::shared_ptr<RewardItem>>& rewards);
    // `action` is called with the window when it shows.
    static void TryShowBoxRewardWindow(const std::string& localeId, GiftBoxType boxType,
                                       const std::function<void(BoxRewardWindow&)>& action = {},
                                       const Engine::Callback<>& hideAction = {});

    // ---- The features' windows
    static void TryShowShopWindow() { Open("ShopWindow"); }
    static void TryShowPurchaseResultWindow() { Open("PurchaseResultWindow"); }
    static void TryShowPurchaseErrorWindow(const std::shared_ptr<const PurchaseInfo>& purchase,
                                           PurchaseFailReason reason);
    // False while another window is open, and for an offer without a window of its own.
    static bool TryShowSpecialOfferWindow(const std::shared_ptr<const SpecialOfferInfo>& offer);
    static void TryShowOfferClosingConfirmationWindow(const std::shared_ptr<const SpecialOfferInfo>& offer);
    static void TryShowEnergyWindow() { Open("EnergyWindow"); }
    static void TryShowUpgradesWindow() { Open("UpgradesWindow"); }
    static void TryShowDeliveryUpgradesWindow() { Open("UpgradesDeliveryWindow"); }
    // Selects the restaurant `episodeName` if the window lists it.
    static void TryShowEpisodesWindow(const std::string& episodeName = "");
    static void TryShowInboxWindow(bool focusOnImportant);  // `focusOnImportant` selects an important letter
    static void TryShowBlogWindow() { Open("BlogWindow"); }
    // Shows how coins are turned into experience of the blog, and calls `completeAction` after it.
    static void TryShowBlogEndEpisodeWindow(const Engine::Callback<>& completeAction, int32_t spendSoft,
                                            int32_t addBlogXp, const std::string& step0Text,
                                            const std::string& step1Text);
    static void TryShowNameWindow(bool showCloseButton, const Engine::Callback<>& hideAction);
    static void TryShowBoosterWindow(BoosterType type, bool isMomentOfNeed);
    // Opens the shop for a player who has too few coins or gems.
    static void TryShowShopMomentOfNeedWindow(CurrencyType type, int32_t missing);
    // Asks before gems pay for missing coins; `confirmAction` returns whether the purchase succeeded.
    static void TryShowPurchaseConfirmWindow(const std::string& localeNode, const CurrencyPrice& price,
                                             const std::function<bool()>& confirmAction);
    static void TryShowVanityItemsWindow(const Engine::Callback<>& hideAction);
    static void TryShowVisitorsPreviewWindow(const std::string& visitorName);
    static void TryShowBoosterHintWindow() { Open("BoosterHintWindow"); }
    static void TryShowSettingsWindow() { Open("SettingsWindow"); }
    // `cancelAction` is called when a login has failed, and after each attempt to bind the publisher's
    // account.
    static void TryShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction);
    static void TryShowLoginResultWindow() { ShowLoginResult(false); }
    static void TryShowLogoutResultWindow() { ShowLoginResult(true); }
    static void TryShowLogoutConfirmWindow(const Engine::Callback<>& confirmAction);
    static void TryShowLanguagesWindow() { Open("LanguagesWindow"); }
    static void TryShowProfileDeleteWindow() { Open("ProfileDeleteWindow"); }
    static void TryShowAuthCertifyWindow() { Open("AuthCertifyWindow"); }

    // These return false and open nothing if another window is open or waiting, or if the window isn't
    // downloaded yet.
    static bool TryShowStrikeEventWindow() { return TryOpenForEvent("StrikeEventWindow"); }
    static bool TryShowStrikeHintWindow() { return TryOpenForEvent("StrikeHintWindow"); }
    static bool TryShowStrikeLeaveLevelWindow(BoosterType booster, Engine::Ref<ILoseByLimitFixable> fixable,
                                              LevelLimitType limit);
    static bool TryShowTournamentStartWindow();
    static bool TryShowTournamentRatingWindow();
    static bool TryShowTournamentHintWindow(const Engine::Callback<>& onHide);
    static bool TryShowStarTournamentStartWindow();
    static bool TryShowStarTournamentRatingWindow(bool moonTournament);
    static bool TryShowStarTournamentHintWindow(bool isMoon, const Engine::Callback<bool>& onHide);
    // With `fromWindow`, the event's window also opens over another one. `onShown` is called when the window shows.
    static bool TryShowSubscribersEventWindow(bool fromWindow, const std::function<void()>& onShown);
    // These open over other windows, too. The first two return false if the window isn't downloaded yet.
    static bool TryShowTournamentGroupRewardWindow(const std::string& localeId);
    static bool TryShowTournamentFinalRewardWindow(
        const std::string& localeId, const std::function<void(TournamentRewardWindow&)>& postInitAction);
    static void TryShowStarTournamentRewardWindow(const std::string& localeId, GiftBoxType boxType,
                                                  const std::function<void(BoxRewardWindow&)>& action = {},
                                                  const Engine::Callback<>& hideAction = {});

    // ---- Windows that differ from scene to scene
    virtual void TryShowStartLevelWindow() {}
    virtual void TryShowStartLevelWindowWithRecommendation(BoosterType /*boosterType*/) {}

protected:
    virtual void InitPopupProcessor() { UseProcessor(std::make_unique<CommonPopupProcessor>()); }
    void UseProcessor(std::unique_ptr<CommonPopupProcessor> processor);
    virtual void OnWindowHide(const Window_Hide&) {}
    static bool TryOpenForEvent(const char* windowName, bool fromWindow = false,
                                const std::function<void()>& onShown = {});
    // `init` must show the window. Otherwise the window closes at once.
    template <class T>
    static bool TryOpenForEvent(WindowManager::Init<T> init) {
        WindowManager& windows = WindowManager::Current();
        if (windows.HasWindows() || !IsWindowDownloaded<T>()) return false;
        windows.ShowWindow<T>(std::move(init));
        return true;
    }

private:
    static void ShowLoginResult(bool isLogout);
    static void ShowWindow(const WindowType& type, const std::function<void(BaseWindow&)>& init);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
