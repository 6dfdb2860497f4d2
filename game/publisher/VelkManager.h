// The bridge to the publisher's services. It comes with the very first scene, begins the game from there, and may be
// absent. Its adverts are in VelkAdverts.cpp, and what stands below from the statistics on mostly in VelkServices.cpp.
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

    Zadodir::BrainCloudData BrainCloudData;  // after a change call GameSystemReport
    bool IsEnterGame = false;                // a room was reached since the game was started
    std::string SceneName;                   // that room's restaurant
    bool IsOpenGM = false;                   // a tester plays
    float DoubleCoin = 1;                    // how much of a won level's coins an advert adds

    // Laid over every scene; each may be missing.
    Engine::Ref<Engine::Text> LoginIdText, VersionText, Tip;
    Engine::Ref<Engine::Object> BottomHT;  // where adverts in pages show

    // ---- The game and its place of sale
    std::string GetVersion() const;
    std::string GetAppName() const;
    std::string GetAppId() const;
    std::string GetPid() const;
    bool GetChannel(std::string_view channel) const;
    bool GetChannel() const { return GetChannel("sucai"); }  // there every advert counts as watched
    bool GetOppoChannel() const { return GetChannel("oppo"); }
    bool GetVivoChannel() const { return GetChannel("vivo"); }
    bool GetXiaomiChannel() const { return GetChannel("xiaomi"); }
    bool GetAuthCertifyOpen() const;  // whether players have to give their real names
    void SetShowIdAndVersion();

    // What the bridge keeps on the device, empty when there is none. With a value: stores that first.
    std::string LoadOrSaveData(const std::string& key, const std::optional<std::string>& value = {}) const;

    // ---- The player's account
    std::string LoginId() const;  // empty before the first login
    bool WasLoggedIn() const;     // on this device, since it was last reset
    void SetLoginId(const std::string& loginId);
    void LogOut();  // on this device alone: the record stays for the player's others
    using LoginCallback = Engine::Callback<bool, const std::string&>;  // with the publisher's reply
    // Calls back after a success only; a failure is shown to the player.
    void Login(bool isWeChat, const LoginCallback& callback);
    // Calls back either way. Who is nobody yet is logged in first.
    void BindWxLogin(const LoginCallback& callback);

    // ---- The record that the publisher keeps
    void GameSystemQuery(const Engine::Callback<>& callback);  // fetches it, and calls back either way
    void GameSystemReport();                                   // uploads it
    // Before the first room the ids only wait for the next upload.
    void GameSystemReport(const std::string& profileId, const std::string& anonymousId);
    void SaveServerToLocal(const std::string& reply);  // takes over the record of a reply
    void ResetGame(const std::string& loginId);        // empties the record of this login

    // ---- Adverts. Rewards are granted in the callback, which hears of success only. What the game offers them for is
    // one of its placements, which counts them; a slot without one is counted nowhere.
    void OnShowAd(const std::string& slot, const Engine::Callback<>& callback,
                  std::optional<AdPlacementType> placement = {});
    bool CheckAdReady(const std::string& slot) const;
    // Shows or hides the button by that.
    void CheckAdReady(const std::string& slot, Engine::Ref<Engine::Object> button) const;
    // Between two things that the player does; the callback runs when it is over or left out by the channel.
    void OnShowAdPlaque(const std::string& slot, bool isOppoShowPlaque,
                        const Engine::Callback<>& callback = {});
    void OnShowMSG(const std::string& slot);  // in the page's bottom
    void OnHideMSG(const std::string& slot);
    void CheckMSGHide();  // for a while
    void CheckMSGShow();
    void OnShowNativeMSG(Engine::Ref<Engine::Object> panel,
                         const std::vector<Engine::Ref<Engine::Object>>& buttons,
                         Engine::Ref<Engine::Text> tip, const Engine::Callback<>& callback,
                         const std::string& slot);
    void OnHideNativeMSG(const std::string& slot);
    void ShowNativeAdBanner(Engine::Ref<Engine::Object> area);
    void HideNativeAdBanner();
    void SetWakeAdFlag(bool disableAds);

    // ---- Real names. The callback hears the result, which is 0 when they are right, a message and the age.
    using CertificationCallback = Engine::Callback<int32_t, const std::string&, int32_t>;
    void AuthCertify(const std::string& name, const std::string& cardId,
                     const CertificationCallback& callback);

    // ---- Statistics
    using Parameters = Services::Publisher::Parameters;
    void OnTjCustom(const std::string& eventId, const Parameters& parameters = {});
    void OnTjStartLevel(const std::string& level);
    void OnTjLevelFail(const std::string& level);
    void OnTjStartWin(const std::string& level);
    int32_t GetBigLevelIndex() const;    // the restaurant's place in the game, from 1
    std::string GetLevelCustom() const;  // where the player is: 3_GreenBowl_12

    // ---- Services. What can't be fetched or read is logged, and nobody is called.
    void GetServerTime(const Engine::Callback<Engine::DateTime>& callback);  // on the clocks of Beijing
    std::optional<Engine::DateTime> ServerTime() const;                      // by the last answer to that
    std::string GetConfigValue(const std::string& key) const;
    void GetServerConfig(const std::string& key, const Engine::Callback<const std::string&>& callback);
    void OpenPrivacy();
    void OpenUserAgreementByWeb();
    void ShowUserFeedback();
    void OnMoreGame();
    void OpenWXSuport();
    bool Vibrate() const;  // false when the player doesn't want it
    void StartDelayedCall(const Engine::Callback<>& callback, float seconds, bool ignoreTimeScale = false);
    void ShowTip(const std::string& text);  // rises and goes by itself

    // ---- Testers
    void CheckGm();  // shows them their panel, and nobody else
    void LoadTesterSwitch();
    void LoadTesters();
    void ReadTesterSwitch(const std::string& xml);
    void ReadTesters(const std::string& loginIds);  // with commas between them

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
    int32_t CurrentLevel() const;  // of the restaurant, from 1
    void OnPaused(bool isPaused);
    void Download(const std::string& file, void (VelkManager::*read)(const std::string&));

    std::unique_ptr<Services::Publisher> _ownPublisher;  // unless the platform has brought another
    std::unique_ptr<HouseAdverts> _houseAdverts;         // for our own
    Engine::TaskHandle _tipMove;
    Engine::Ref<Engine::Object> _testerPanel;
    int _loginAttempts = 0;
    std::optional<int64_t> _serverAhead;  // ticks, of the device's clock
    bool _isShowMsg = false;
};

}  // namespace Zadodir
