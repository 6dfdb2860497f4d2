#include "services/publisher/LocalPublisher.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/app/ProjectContext.h"

namespace Services {

using Engine::Json;

static constexpr size_t KeptStatistics = 200;

static constexpr const char* AccountsFile = "publisher.json";

LocalPublisher::LocalPublisher() {
    for (const char* slot :
         {"gift", "shop", "box", "double", "fast", "dj", "home", "pass", "mission", "skin"})
        ReadyAds.insert(slot + std::string("_mfzs"));
    Load();
}

std::string LocalPublisher::Version() const {
    return Tarvik::ProjectContextResolver::Version();
}

// ---- Answers ---------------------------------------------------------------------------------------------

void LocalPublisher::AnswerDone(const Done& reply) {
    bool done = Answers == Mood::Fine;
    Later([reply, done] { reply(done); });
}

// ---- Accounts --------------------------------------------------------------------------------------------

void LocalPublisher::Load() {
    const Json file = ReadOwnFile(AccountsFile);
    const Json* accounts = file.Find("accounts");
    const Json* bindings = file.Find("bindings");
    if (accounts && accounts->IsObject()) _accounts = *accounts;
    if (bindings && bindings->IsObject()) _bindings = *bindings;
}

void LocalPublisher::Save() const {
    Json file;
    file["accounts"] = _accounts;
    file["bindings"] = _bindings;
    WriteOwnFile(AccountsFile, file);
}

void LocalPublisher::AnswerWithAccount(const std::string& loginId, const Reply& reply) {
    if (Answers == Mood::Failing) return Later([reply] { reply(false, "out of order"); });
    const Json* record = _accounts.Find(loginId);
    Json answer, player;
    player["loginId"] = loginId;
    player["itemList"] = record ? *record : Json::NewObject();
    answer["body"]["player"] = player;
    Later([reply, text = answer.ToText()] { reply(true, text); });
}

void LocalPublisher::Login(const PublisherUser& user, PublisherAccount type, const Reply& reply) {
    if (type == PublisherAccount::Guest)
        return AnswerWithAccount("guest-" + Engine::Device::Current().UniqueId, reply);
    const Json* bound = _bindings.Find(user.OpenId);
    AnswerWithAccount(bound ? bound->AsText() : "wechat-" + user.OpenId, reply);
}

void LocalPublisher::BindAccount(const std::string& loginId, const PublisherUser& user, const Reply& reply) {
    if (Answers == Mood::Fine) {
        _bindings[user.OpenId] = loginId;
        Save();
    }
    AnswerWithAccount(loginId, reply);
}

void LocalPublisher::ReportRecord(const std::string& loginId, const std::string& json, const Reply& reply) {
    bool done = Answers == Mood::Fine;
    std::string problem = done ? "" : "out of order";
    if (done) try {
            _accounts[loginId] = Json::Parse(json, "the record");
            Save();
        } catch (const Engine::Error& e) {
            done = false;
            problem = e.what();
        }
    Later([reply, done, problem] { reply(done, problem); });
}

void LocalPublisher::QueryRecord(const std::string& loginId, const Reply& reply) {
    AnswerWithAccount(loginId, reply);
}

void LocalPublisher::GetWeChatUser(const Engine::Callback<bool, const PublisherUser&>& reply) {
    bool done = WeChat && Answers == Mood::Fine;
    Later([reply, done, user = WeChat.value_or(PublisherUser())] { reply(done, user); });
}

void LocalPublisher::LoginToWeChat(const Done& reply) {
    bool done = WeChat && Answers == Mood::Fine;
    Later([reply, done] { reply(done); });
}

// ---- Everything else -------------------------------------------------------------------------------------

std::string LocalPublisher::RemoteValue(const std::string& key) const {
    auto value = Values.find(key);
    return value == Values.end() ? "" : value->second;
}

void LocalPublisher::GetServerTime(const Reply& reply) {
    bool done = Answers == Mood::Fine;
    int64_t since1970 = Engine::Clock::Current().UtcTicks() - Engine::DateTime::FromUnix(0).Ticks();
    std::string time = Engine::ToText(since1970 / Engine::TicksPerMillisecond);
    Later([reply, done, time] { reply(done, done ? time : "out of order"); });
}

bool LocalPublisher::IsAdOpenAt(const std::string& slot, int32_t level) const {
    auto first = AdLevels.find(slot);
    return first != AdLevels.end() && level >= first->second;
}

void LocalPublisher::ShowNativeAd(const std::string& /*slot*/, Engine::Ref<Engine::Object> /*area*/,
                                  const std::vector<Engine::Ref<Engine::Object>>& /*clickAreas*/,
                                  const Done& shown) {
    Later([shown] { shown(false); });
}

void LocalPublisher::Pay(const Parameters& /*order*/, const Engine::Callback<const PublisherOrder&>& reply) {
    Later([reply] { reply({}); });
}

void LocalPublisher::RedeemGiftCode(const std::string& /*code*/, const GiftCodeReply& reply) {
    static constexpr int32_t Unknown = 408;
    Later([reply] { reply(Unknown, "", ""); });
}

void LocalPublisher::Certify(const std::string& /*name*/, const std::string& /*cardId*/,
                             const CertificationReply& reply) {
    Later([reply] { reply(-1, "", 0); });
}

void LocalPublisher::SendEvent(const std::string& id, const Parameters& parameters) {
    Statistics.emplace_back(id, parameters);
    if (Statistics.size() > KeptStatistics) Statistics.pop_front();
}

void LocalPublisher::ExitGame() {
    Engine::Device::Current().RequestQuit();
}

}  // namespace Services
