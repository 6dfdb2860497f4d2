// The game's access to the publisher's accounts, adverts, statistics and remote values. The methods are in
// VelkManager.cpp, VelkAdverts.cpp, VelkServices.cpp and PublisherStatistics.cpp.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/DateTime.h"
#include "framework/app/SingleBehaviour.h"
#include "game/publisher/BrainCloudData.h"
#include "services/publisher/Publisher.h"

namespace Engine {
class Text;
}  // namespace Engine

namespace Zadodir {

class HouseAdverts;
enum class AdPlacementType : int32_t;

class VelkManager : public Tarvik::ImmortalSingleton<VelkManager> {
public:
    VelkManager();
    ~VelkManager() override;

    Zadodir::BrainCloudData BrainCloudData;  // the player's record; `GameSystemReport` uploads it
    bool IsEnterGame = false;                // the player has entered a room since the start of the game
    std::string SceneName;                   // the restaurant whose room was entered last
    bool IsOpenGM = false;                   // the player may use the debug panel
    // For an advert, `WinWindow` offers this share of the won coins, but at most 300: 0.6 for a win of 200 to
    // 450 coins, else 1.
    float DoubleCoin = 1;

    Engine::Ref<Engine::Text> LoginIdText, VersionText, Tip;
    Engine::Ref<Engine::Object> BottomHT;  // where `OnShowMSG` shows its banner

    // ---- The game and its channel
    std::string GetVersion() const;
    std::string GetAppName() const;
    std::string GetAppId() const;
    std::string GetPid() const;
    bool GetChannel(std::string_view channel) const;
    // If true, `OnShowAd` grants the reward without an advert.
    bool GetChannel() const { return GetChannel("sucai"); }
    bool GetOppoChannel() const { return GetChannel("oppo"); }
    bool GetVivoChannel() const { return GetChannel("vivo"); }
    bool GetXiaomiChannel() const { return GetChannel("xiaomi"); }
    bool GetAuthCertifyOpen() const;  // true if the publisher checks the players' identity
    void SetShowIdAndVersion();

    // Returns a value that is saved on the device; empty if there is none. A given `value` is saved first.
    std::string LoadOrSaveData(const std::string& key, const std::optional<std::string>& value = {}) const;

    // ---- The player's account
    std::string LoginId() const;
    bool WasLoggedIn() const;  // false again after `LogOut`
    bool IsBoundToWeChat() const;
    void SetLoginId(const std::string& loginId);
    void LogOut();  // only on this device
    // The text is the publisher's reply, or empty.
    using LoginCallback = Engine::Callback<bool, const std::string&>;
    // Only calls back after a success.
    void Login(bool isWeChat, const LoginCallback& callback);
    // Calls back after a failure, too.
    void BindWxLogin(const LoginCallback& callback);

    // ---- The publisher's record of the player
    void GameSystemQuery(const Engine::Callback<>& callback);  // calls back after a failure, too
    void GameSystemReport();
    // Sets the record's ids, and uploads the record if `IsEnterGame`.
    void GameSystemReport(const std::string& profileId, const std::string& anonymousId);
    void SaveServerToLocal(const std::string& reply);
    void ResetGame(const std::string& loginId);  // clears the record of this login

    // ---- Adverts
    // `callback` grants the reward, and isn't called if the advert was closed early. With a `placement`, the
    // advert counts for the limits of that placement.
    void OnShowAd(const std::string& slot, const Engine::Callback<>& callback,
                  std::optional<AdPlacementType> placement = {});
    bool CheckAdReady(const std::string& slot) const;
    void CheckAdReady(const std::string& slot, Engine::Ref<Engine::Object> button) const;
    // Shows an interstitial. `callback` may never be called, for example in the first restaurant.
    void OnShowAdPlaque(const std::string& slot, bool isOppoShowPlaque,
                        const Engine::Callback<>& callback = {});
    void OnShowMSG(const std::string& slot);  // shows a banner at the bottom of the screen
    void OnHideMSG(const std::string& slot);
    void CheckMSGHide();  // hides the banner until `CheckMSGShow`
    void CheckMSGShow();
    void OnShowNativeMSG(Engine::Ref<Engine::Object> panel,
                         const std::vector<Engine::Ref<Engine::Object>>& buttons,
                         Engine::Ref<Engine::Text> tip, const Engine::Callback<>& callback,
                         const std::string& slot);
    void OnHideNativeMSG(const std::string& slot);
    void ShowNativeAdBanner(Engine::Ref<Engine::Object> area);
    void HideNativeAdBanner();
    void SetWakeAdFlag(bool disableAds);

    // ---- Identity checks. Calls back with the result (0: confirmed), a message and the age.
    using CertificationCallback = Engine::Callback<int32_t, const std::string&, int32_t>;
    void AuthCertify(const std::string& name, const std::string& cardId,
                     const CertificationCallback& callback);

    // ---- Statistics
    using Parameters = Services::Publisher::Parameters;
    void OnTjCustom(const std::string& eventId, const Parameters& parameters = {});
    void OnTjStartLevel(const std::string& level);
    void OnTjLevelFail(const std::string& level);
    void OnTjStartWin(const std::string& level);
    int32_t GetBigLevelIndex() const;    // the number of the restaurant `SceneName`, from 1
    std::string GetLevelCustom() const;  // the level reached in `SceneName`, such as 3_GreenBowl_12

    // ---- Services. If a value can't be loaded, the callback isn't called.
    void GetServerTime(const Engine::Callback<Engine::DateTime>& callback);  // in the time zone of Beijing
    // Calculated from the last result of `GetServerTime`; empty before the first one.
    std::optional<Engine::DateTime> ServerTime() const;
    std::string GetConfigValue(const std::string& key) const;
    void GetServerConfig(const std::string& key, const Engine::Callback<const std::string&>& callback);
    void OpenPrivacy();
    void OpenUserAgreementByWeb();
    void ShowUserFeedback();
    void OnMoreGame();
    void OpenWXSuport();
    bool Vibrate() const;  // false if the player has turned vibration off
    void StartDelayedCall(const Engine::Callback<>& callback, float seconds, bool ignoreTimeScale = false);
    void ShowTip(const std::string& text);

    // ---- Testers
    void CheckGm();  // shows the debug panel if `IsOpenGM`, else hides it
    void LoadTesterSwitch();
    void LoadTesters();
    void ReadTesterSwitch(const std::string& xml);
    void ReadTesters(const std::string& loginIds);  // separated by commas

    static void Describe(Engine::Fields<VelkManager>& f);

    void CheckDescription() override {}
    void AfterLevelStarted() override {}
    void Created() override;
    void Started() override;

private:
    static Engine::Task AutoSaveData();
    Engine::Task MoveTip();
    Engine::Task MarkRestaurant();
    void ShowLoginError(const char* text, std::string_view reason);
    template <class T>
    Engine::Callback<bool, const T&> WithinTime(std::function<void(bool, const T&)> answer);
    void Login(const Services::PublisherUser& user, Services::PublisherAccount type, int attempt,
               const LoginCallback& callback);
    bool OnLogin(bool done, const std::string& reply, bool isWeChat, const LoginCallback& callback);
    void Bind(const Services::PublisherUser& user, const LoginCallback& callback);
    void OnBound(bool done, const std::string& reply, const LoginCallback& callback);
    void Upload(const std::string& loginId);
    int32_t CurrentLevel() const;  // the number of the level reached in `SceneName`, from 1
    void OnPaused(bool isPaused);
    void Download(const std::string& file, void (VelkManager::*read)(const std::string&));

    std::unique_ptr<Services::Publisher> _ownPublisher;  // created if no other `Publisher` exists
    std::unique_ptr<HouseAdverts> _houseAdverts;         // the adverts that `_ownPublisher` shows
    Engine::TaskHandle _tipMove;
    Engine::Ref<Engine::Object> _testerPanel;
    int _loginAttempts = 0;
    // The server's time, in the time zone of Beijing, when the game was started.
    std::optional<Engine::DateTime> _serverTimeAtStart;
    bool _isShowMsg = false;
};

}  // namespace Zadodir
