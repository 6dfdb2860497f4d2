// Through this the features of a scene open their windows. Each scene has one of its own, which may open some of them
// in its own way. Whether a window should open now is for the caller to decide.
//
// A new window that fills itself in its Init needs no line here: Open("NewWindow") does. One that has to be told
// something gets a function that tells it, in game/app/, which knows all windows.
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
    std::unique_ptr<CommonPopupProcessor> PopupProcessor;  // of the scene, from Init on

    CommonWindowsHelper();
    ~CommonWindowsHelper() override;
    void Init() { InitPopupProcessor(); }
    void DeInit() override;

    // ---- The ways to open a window. `init` fills it and shows it.

    // The kitchen stands still until the window has hidden, any other scene's clock until the next scene.
    template <class T>
    static void ShowWindow(WindowManager::Init<T> init = {}) {
        ShowWindow(WindowType::Of<T>(), [init = std::move(init)](BaseWindow& window) {
            if (init) init(static_cast<T&>(window));
        });
    }
    // By the name of its class alone, which fills itself in its Init.
    static void Open(const std::string& windowName);
    // At once, or else next, or else not at all.
    template <class T>
    static void ShowOrEnqueueSingleWindow(WindowManager::Init<T> init = {}) {
        WindowManager::Current().ShowOrEnqueueSingleWindow<T>(std::move(init));
    }

    // Some windows come later than the game. Those are not opened before they are here.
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
    static void HideWindow();  // the same for who stays here: a start window doesn't lead out of the kitchen

    // ---- Messages
    // Without a text of its own it says what the type is about.
    static void ShowErrorWindow(ErrorWindowType type, const std::string& errorText = "",
                                const std::string& devErrorText = "", bool showSupport = false,
                                const Engine::Callback<>& hideAction = {});
    // Tells that a scene could not open; closing it begins again at the entry scene.
    static void TryShowLoadingErrorWindow(const std::string& errorText);
    static void ShowWindowLoadingError();  // the same for a window
    static void TryShowNoticeWindow(const std::string& messageString, bool showButton,
                                    const Engine::Callback<>& hideAction = {});
    static void TryShowDummyWindow();  // for what is still to come
    static void TryShowExitConfirmationWindow();

    // ---- Rewards. What is due is credited, and shown unless other rewards are given.
    static void TryShowCommonRewardWindow(const Engine::Callback<>& hideAction = {},
                                          const std::string& titleId = "");
    static void TryShowCommonRewardWindow(const std::vector<std::shared_ptr<RewardItem>>& rewards);
    // `action` gets the window as soon as it shows.
    static void TryShowBoxRewardWindow(const std::string& localeId, GiftBoxType boxType,
                                       const std::function<void(BoxRewardWindow&)>& action = {},
                                       const Engine::Callback<>& hideAction = {});

    // ---- The features' windows
    static void TryShowShopWindow() { Open("ShopWindow"); }
    static void TryShowPurchaseResultWindow() { Open("PurchaseResultWindow"); }
    static void TryShowPurchaseErrorWindow(const std::shared_ptr<const PurchaseInfo>& purchase,
                                           PurchaseFailReason reason);
    // False while another window is open, and for an offer without one of its own.
    static bool TryShowSpecialOfferWindow(const std::shared_ptr<const SpecialOfferInfo>& offer);
    static void TryShowOfferClosingConfirmationWindow(const std::shared_ptr<const SpecialOfferInfo>& offer);
    static void TryShowEnergyWindow() { Open("EnergyWindow"); }
    static void TryShowUpgradesWindow() { Open("UpgradesWindow"); }
    static void TryShowDeliveryUpgradesWindow() { Open("UpgradesDeliveryWindow"); }
    // With a name it begins at that restaurant.
    static void TryShowEpisodesWindow(const std::string& episodeName = "");
    static void TryShowInboxWindow(bool focusOnImportant);  // on an important letter
    static void TryShowBlogWindow() { Open("BlogWindow"); }
    // Shows coins that have become the blog's experience, and then does what comes after it.
    static void TryShowBlogEndEpisodeWindow(const Engine::Callback<>& completeAction, int32_t spendSoft,
                                            int32_t addBlogXp, const std::string& step0Text,
                                            const std::string& step1Text);
    // The action runs when the window has hidden.
    static void TryShowNameWindow(bool showCloseButton, const Engine::Callback<>& hideAction);
    static void TryShowBoosterWindow(BoosterType type, bool isMomentOfNeed);
    // The shop, where it has what is missing; with 0 or less, no certain amount is.
    static void TryShowShopMomentOfNeedWindow(CurrencyType type, int32_t missing);
    // Before gems pay for missing coins; `confirmAction` answers whether it was bought.
    static void TryShowPurchaseConfirmWindow(const std::string& localeNode, const CurrencyPrice& price,
                                             const std::function<bool()>& confirmAction);
    // The action runs when the window has hidden.
    static void TryShowVanityItemsWindow(const Engine::Callback<>& hideAction);
    static void TryShowVisitorsPreviewWindow(const std::string& visitorName);
    static void TryShowBoosterHintWindow() { Open("BoosterHintWindow"); }
    static void TryShowSettingsWindow() { Open("SettingsWindow"); }
    // The action runs when WeChat is bound, and when a sign-in didn't succeed.
    static void TryShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction);
    static void TryShowLoginResultWindow() { ShowLoginResult(false); }
    static void TryShowLogoutResultWindow() { ShowLoginResult(true); }
    static void TryShowLogoutConfirmWindow(const Engine::Callback<>& confirmAction);
    static void TryShowLanguagesWindow() { Open("LanguagesWindow"); }
    static void TryShowProfileDeleteWindow() { Open("ProfileDeleteWindow"); }
    static void TryShowAuthCertifyWindow() { Open("AuthCertifyWindow"); }

    // False, and nothing opens, while there are other windows, or when the window is not downloaded yet. One that opens by
    // itself and is still on its way waits for these.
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
    // The same, but a window may open it, too. The action runs as soon as it shows.
    static bool TryShowSubscribersEventWindow(bool fromWindow, const std::function<void()>& onShown);
    // What was won there shows over whatever is open. False when the window is not downloaded yet.
    static bool TryShowTournamentGroupRewardWindow(const std::string& localeId);
    static bool TryShowTournamentFinalRewardWindow(
        const std::string& localeId, const std::function<void(TournamentRewardWindow&)>& postInitAction);
    static void TryShowStarTournamentRewardWindow(const std::string& localeId, GiftBoxType boxType,
                                                  const std::function<void(BoxRewardWindow&)>& action = {},
                                                  const Engine::Callback<>& hideAction = {});

    // ---- What differs from scene to scene
    virtual void TryShowStartLevelWindow() {}
    virtual void TryShowStartLevelWindowWithRecommendation(BoosterType /*boosterType*/) {}

protected:
    virtual void InitPopupProcessor() { UseProcessor(std::make_unique<CommonPopupProcessor>()); }
    void UseProcessor(std::unique_ptr<CommonPopupProcessor> processor);
    virtual void OnWindowHide(const Window_Hide&) {}
    static bool TryOpenForEvent(const char* windowName, bool fromWindow = false,
                                const std::function<void()>& onShown = {});
    // For one that shows itself as it is filled.
    template <class T>
    static bool TryOpenForEvent(WindowManager::Init<T> init) {
        WindowManager& windows = WindowManager::Current();
        if (windows.HasWindowsBeforePlayer() || !IsWindowDownloaded<T>()) return false;
        windows.ShowWindow<T>(std::move(init));
        return true;
    }

private:
    static void ShowLoginResult(bool isLogout);
    static void ShowWindow(const WindowType& type, const std::function<void(BaseWindow&)>& init);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
