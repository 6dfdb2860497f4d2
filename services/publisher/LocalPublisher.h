// The publisher's stand-in that the game ships with. Its accounts lie in the CloudFolder.
#pragma once

#include <deque>
#include <map>
#include <optional>
#include <set>

#include "services/ServerClock.h"
#include "services/StandIn.h"
#include "services/publisher/Publisher.h"

namespace Services {

class LocalPublisher : public Publisher, public StandIn {
public:
    // Shows this stand-in's adverts in the game.
    class AdScreen : public Engine::Referable {
    public:
        virtual bool IsReady(const std::string& slot) const = 0;
        // If it returns false, it doesn't call `closed`.
        virtual bool TryShow(const std::string& slot, const Done& closed) = 0;
    };

    LocalPublisher();

    std::string ChannelName = "common";
    std::optional<PublisherUser> WeChat;
    std::map<std::string, std::string> Values;
    std::set<std::string> ReadyAds;
    std::map<std::string, int32_t> AdLevels;  // the level from which on adverts come, by slot
    Engine::Ref<AdScreen> Screen;             // without one, adverts aren't shown but count as watched
    static inline bool SkipsAds = false;
    std::deque<std::pair<std::string, Parameters>> Statistics;
    PayStatus Payments = PayStatus::PaySuccess;  // the outcome of the next orders
    std::map<std::string, int32_t> GiftCodes;    // the pay id for each code
    bool HasCertification = false;               // real names are needed, except in the channel "common"

    std::string Version() const override;
    std::string AppName() const override { return "Simmerloft"; }
    std::string AppId() const override { return "local"; }
    std::string ProjectId() const override { return "local"; }
    std::string Channel() const override { return ChannelName; }
    void SetAddress(const std::string& /*url*/) override {}

    void SetLoginId(const std::string& /*loginId*/) override {}
    void Login(const PublisherUser& user, PublisherAccount type, const Reply& reply) override;
    void BindAccount(const std::string& loginId, const PublisherUser& user, const Reply& reply) override;
    void ReportRecord(const std::string& loginId, const std::string& json, const Reply& reply) override;
    void QueryRecord(const std::string& loginId, const Reply& reply) override;
    void GetWeChatUser(const Engine::Callback<bool, const PublisherUser&>& reply) override;

    std::string RemoteValue(const std::string& key) const override;
    void FetchRemoteValues(const Done& reply) override { AnswerDone(reply); }
    void GetServerTime(const Reply& reply) override;

    bool HasPage(PublisherPage /*page*/) const override { return false; }
    void OpenPage(PublisherPage /*page*/) override {}
    void LoginToWeChat(const Done& reply) override;
    void OpenWeChatSupport(const std::string& /*companyId*/, const std::string& /*serviceLink*/) override {}

    bool IsAdReady(const std::string& slot) const override {
        return ReadyAds.contains(slot) && IsOnScreen(slot);
    }
    bool IsAdOpenAt(const std::string& slot, int32_t level) const override;
    void OpenAd(const std::string& slot, const Done& closed) override;
    std::string NativeAdData(const std::string& /*slot*/) const override { return {}; }
    void ShowNativeAd(const std::string& slot, Engine::Ref<Engine::Object> area,
                      const std::vector<Engine::Ref<Engine::Object>>& clickAreas, const Done& shown) override;
    void CloseAd(const std::string& /*slot*/) override {}
    void SetWakeAdsOff(bool /*off*/) override {}

    // A paid order lies in "orders.json" in the player's folder until it is confirmed.
    void Pay(const Parameters& order, const Engine::Callback<const PublisherOrder&>& reply) override;
    void OnLostOrder(const Engine::Callback<const PublisherOrder&>& handler) override;
    void ConfirmOrder(const std::string& tradeId) override;
    static size_t CountUnconfirmed();
    static size_t CountPaid();
    bool HasGiftCodes() const override { return !GiftCodes.empty(); }
    void RedeemGiftCode(const std::string& code, const GiftCodeReply& reply) override;

    bool IsCertificationOn() const override { return HasCertification; }
    void Certify(const std::string& name, const std::string& cardId,
                 const CertificationReply& reply) override;
    void LimitPlayTimeOfMinor() override {}

    void SendEvent(const std::string& id, const Parameters& parameters) override;
    void LevelStarted(const std::string& level) override { SendEvent("level_started", {{"level", level}}); }
    void LevelFailed(const std::string& level) override { SendEvent("level_failed", {{"level", level}}); }
    void LevelFinished(const std::string& level) override { SendEvent("level_finished", {{"level", level}}); }

    bool HasExitDialog() const override { return false; }
    void OpenExitDialog() override {}
    void ExitGame() override;

private:
    bool IsWeChatThere() const;
    bool IsOnScreen(const std::string& slot) const { return !Screen || SkipsAds || Screen->IsReady(slot); }
    void AnswerDone(const Done& reply);
    // The CloudFolder is locked while `ask` runs.
    void AnswerFromCloud(const std::function<std::string()>& ask, const Reply& reply);
    static std::string GuestOfDevice();
    static std::string AddPaid(Engine::Json& orders, int32_t payId, const std::string& userData);

    ServerClock _clock;
};

}  // namespace Services
