// Interface of the publisher's services, such as accounts, adverts and payments. Everything happens on the
// main thread. An answer may come late, twice or never.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Service.h"
#include "engine/data/Enum.h"

namespace Engine {
class Object;
}

namespace Services {

NAMED_ENUM(PublisherAccount, Guest = 0, WeChat = 1)
NAMED_ENUM(PublisherPage, Privacy, UserAgreement, Feedback, MoreGames)
NAMED_ENUM(PayStatus, PaySuccess = 1, PayFail = 0, PayCancel = -1, PayNetError = 2)

struct PublisherUser {  // a WeChat user; guests have none of these values
    std::string OpenId;
    std::string Nickname;
    std::string HeadImageUrl;
};

struct PublisherOrder {
    // The `UserData` of orders that come from gift codes.
    static constexpr const char* GiftCode = "gift_code";

    PayStatus Status = PayStatus::PayFail;
    int32_t PayId = 0;
    std::string UserData;
    std::string TradeId;
};

class Publisher : public Engine::Service<Publisher> {
public:
    virtual ~Publisher() = default;

    using Parameters = std::vector<std::pair<std::string, std::string>>;
    using Done = Engine::Callback<bool>;
    // Gets whether the request worked, and the answer or the error.
    using Reply = Engine::Callback<bool, const std::string&>;

    // ---- The game and its place of sale
    virtual std::string Version() const = 0;
    virtual std::string AppName() const = 0;
    virtual std::string AppId() const = 0;
    virtual std::string ProjectId() const = 0;
    virtual std::string Channel() const = 0;
    // The address of the publisher's servers.
    virtual void SetAddress(const std::string& url) = 0;

    // ---- Accounts. The reply of a login, binding or query is JSON: "body", in it "player" with "loginId" and the
    // saved record as "itemList", which is {} for a new account.
    virtual void SetLoginId(const std::string& loginId) = 0;
    virtual void Login(const PublisherUser& user, PublisherAccount type, const Reply& reply) = 0;
    // A WeChat user who already has an account gets that account instead.
    virtual void BindAccount(const std::string& loginId, const PublisherUser& user, const Reply& reply) = 0;
    virtual void ReportRecord(const std::string& loginId, const std::string& json, const Reply& reply) = 0;
    virtual void QueryRecord(const std::string& loginId, const Reply& reply) = 0;
    virtual void GetWeChatUser(const Engine::Callback<bool, const PublisherUser&>& reply) = 0;

    // ---- Values that can change without a new version
    virtual std::string RemoteValue(const std::string& key) const = 0;
    virtual void FetchRemoteValues(const Done& reply) = 0;
    virtual void GetServerTime(const Reply& reply) = 0;  // milliseconds since 1970

    // ---- Pages and help
    virtual bool HasPage(PublisherPage page) const = 0;
    virtual void OpenPage(PublisherPage page) = 0;
    virtual void LoginToWeChat(const Done& reply) = 0;
    virtual void OpenWeChatSupport(const std::string& companyId, const std::string& serviceLink) = 0;

    // ---- Adverts, each in a slot that the publisher fills
    virtual bool IsAdReady(const std::string& slot) const = 0;
    virtual bool IsAdOpenAt(const std::string& slot, int32_t level) const = 0;
    // `closed` gets true when the advert was watched to its end.
    virtual void OpenAd(const std::string& slot, const Done& closed) = 0;
    virtual std::string NativeAdData(const std::string& slot) const = 0;  // JSON: id, title, desc, button
    virtual void ShowNativeAd(const std::string& slot, Engine::Ref<Engine::Object> area,
                              const std::vector<Engine::Ref<Engine::Object>>& clickAreas,
                              const Done& shown) = 0;
    virtual void CloseAd(const std::string& slot) = 0;
    virtual void SetWakeAdsOff(bool off) = 0;  // adverts that come when the player returns to the game

    // ---- Payments
    virtual void Pay(const Parameters& order, const Engine::Callback<const PublisherOrder&>& reply) = 0;
    // `handler` gets the orders that were paid and aren't confirmed yet.
    virtual void OnLostOrder(const Engine::Callback<const PublisherOrder&>& handler) = 0;
    virtual void ConfirmOrder(const std::string& tradeId) = 0;
    virtual bool HasGiftCodes() const = 0;
    // State, pay id and a message. The state is 200 for a good code, 407 for a used one and 408 for an
    // unknown one; other numbers are other failures. For a good code, the message is the id of the gift's
    // order, which has to be confirmed like a paid one.
    using GiftCodeReply = Engine::Callback<int32_t, const std::string&, const std::string&>;
    virtual void RedeemGiftCode(const std::string& code, const GiftCodeReply& reply) = 0;

    // ---- Real names
    virtual bool IsCertificationOn() const = 0;
    // The result, which is 0 for success, a message and the age.
    using CertificationReply = Engine::Callback<int32_t, const std::string&, int32_t>;
    virtual void Certify(const std::string& name, const std::string& cardId,
                         const CertificationReply& reply) = 0;
    virtual void LimitPlayTimeOfMinor() = 0;

    // ---- Statistics
    virtual void SendEvent(const std::string& id, const Parameters& parameters) = 0;
    virtual void LevelStarted(const std::string& level) = 0;
    virtual void LevelFailed(const std::string& level) = 0;
    virtual void LevelFinished(const std::string& level) = 0;

    // ---- Leaving. Some places of sale ask the player in a dialog of their own.
    virtual bool HasExitDialog() const = 0;
    virtual void OpenExitDialog() = 0;
    virtual void ExitGame() = 0;
};

}  // namespace Services
