#include "services/publisher/LocalPublisher.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "framework/app/ProjectContext.h"
#include "services/cloud/local/CloudFolder.h"

namespace Services {

using Engine::Json;

static constexpr size_t KeptStatistics = 200;

LocalPublisher::LocalPublisher() {
    for (const char* slot :
         {"gift", "shop", "box", "double", "fast", "dj", "home", "pass", "mission", "skin"})
        ReadyAds.insert(slot + std::string("_mfzs"));
}

std::string LocalPublisher::Version() const {
    return Tarvik::ProjectContextResolver::Version();
}

void LocalPublisher::AnswerDone(const Done& reply) {
    bool done = Answers == Mood::Fine;
    Later([reply, done] { reply(done); });
}

// ---- Accounts, in the cloud's folder. Each has the player's saved "record" and WeChat "users" ------------

static constexpr const char *Accounts = "publisher", *OwnFile = "publisher.json";

void LocalPublisher::AnswerFromCloud(const std::function<std::string()>& ask, const Reply& reply) {
    bool done = Answers == Mood::Fine;
    std::string text = "out of order";
    if (done) try {
            const CloudFolder::Lock lock;
            text = ask();
        } catch (const Engine::Error& fault) {
            done = false;
            text = fault.what();
        }
    Later([reply, done, text] { reply(done, text); });
}

static std::string Describe(const std::string& loginId) {
    const Json account = CloudFolder::Read(Accounts, loginId);
    const Json* record = account.Find("record");
    Json answer, player;
    player["loginId"] = loginId;
    player["itemList"] = record ? *record : Json::NewObject();
    answer["body"]["player"] = player;
    return answer.ToText();
}

static std::string AccountOf(const std::string& openId) {
    for (const std::string& loginId : CloudFolder::Ids(Accounts)) {
        const Json account = CloudFolder::Read(Accounts, loginId);
        if (const Json* users = account.Find("users"))
            if (users->Find(openId)) return loginId;
    }
    return "wechat-" + openId;
}

// Returns the id of this device's guest account. Makes the account if the device has none.
std::string LocalPublisher::GuestOfDevice() {
    Json own = ReadOwnFile(OwnFile);
    if (const Json* known = own.Find("guest")) return known->AsText();
    const std::string device = Engine::Device::Current().UniqueId;
    // Short, because players see this id.
    const std::string wanted = "guest-" + device.substr(0, 8);
    std::string loginId = wanted;
    for (int i = 2; !CloudFolder::Read(Accounts, loginId).GetMembers().empty(); ++i)
        loginId = Engine::Format("{0}-{1}", wanted, i);
    Json account;
    account["users"] = Json::NewObject();
    CloudFolder::Write(Accounts, loginId, account);
    own = Json::NewObject();
    own["guest"] = loginId;
    WriteOwnFile(OwnFile, own);
    return loginId;
}

void LocalPublisher::Login(const PublisherUser& user, PublisherAccount type, const Reply& reply) {
    const auto find = [&] {
        return Describe(type == PublisherAccount::Guest ? GuestOfDevice() : AccountOf(user.OpenId));
    };
    AnswerFromCloud(find, reply);
}

void LocalPublisher::BindAccount(const std::string& loginId, const PublisherUser& user, const Reply& reply) {
    const auto bind = [&] {
        const std::string known = AccountOf(user.OpenId);  // the user may have an account from another device
        if (!CloudFolder::Read(Accounts, known).GetMembers().empty()) return Describe(known);
        Json account = CloudFolder::Read(Accounts, loginId);
        account["users"][user.OpenId] = user.Nickname;
        CloudFolder::Write(Accounts, loginId, account);
        return Describe(loginId);
    };
    AnswerFromCloud(bind, reply);
}

void LocalPublisher::ReportRecord(const std::string& loginId, const std::string& json, const Reply& reply) {
    const auto keep = [&] {
        Json account = CloudFolder::Read(Accounts, loginId);
        account["record"] = Json::Parse(json, "the record");
        CloudFolder::Write(Accounts, loginId, account);
        return std::string();
    };
    AnswerFromCloud(keep, reply);
}

void LocalPublisher::QueryRecord(const std::string& loginId, const Reply& reply) {
    AnswerFromCloud([&] { return Describe(loginId); }, reply);
}

bool LocalPublisher::IsWeChatThere() const {
    const bool isOnline = Engine::Device::Current().IsOnline();
    return WeChat && isOnline && Answers == Mood::Fine;
}

void LocalPublisher::GetWeChatUser(const Engine::Callback<bool, const PublisherUser&>& reply) {
    const bool done = IsWeChatThere();
    Later([reply, done, user = WeChat.value_or(PublisherUser())] { reply(done, user); });
}

void LocalPublisher::LoginToWeChat(const Done& reply) {
    const bool done = IsWeChatThere();
    Later([reply, done] { reply(done); });
}

// ---- Values, time and adverts ----------------------------------------------------------------------------

std::string LocalPublisher::RemoteValue(const std::string& key) const {
    auto value = Values.find(key);
    return value == Values.end() ? "" : value->second;
}

void LocalPublisher::GetServerTime(const Reply& reply) {
    AnswerFromCloud([this] { return Engine::ToText(_clock.Milliseconds()); }, reply);
}

bool LocalPublisher::IsAdOpenAt(const std::string& slot, int32_t level) const {
    auto first = AdLevels.find(slot);
    return first != AdLevels.end() && level >= first->second && IsOnScreen(slot);
}

void LocalPublisher::OpenAd(const std::string& slot, const Done& closed) {
    if (!Screen || SkipsAds || Answers != Mood::Fine) return AnswerDone(closed);
    if (!Screen->TryShow(slot, closed)) Later([closed] { closed(false); });
}

void LocalPublisher::ShowNativeAd(const std::string& /*slot*/, Engine::Ref<Engine::Object> /*area*/,
                                  const std::vector<Engine::Ref<Engine::Object>>& /*clickAreas*/,
                                  const Done& shown) {
    Later([shown] { shown(false); });
}

// ---- Payments ----------------------------------------------------------------------------------------------

static constexpr const char* OrdersFile = "orders.json";

static std::string ValueOf(const Publisher::Parameters& order, std::string_view key) {
    const auto found = std::ranges::find(order, key, &std::pair<std::string, std::string>::first);
    return found == order.end() ? "" : found->second;
}

std::string LocalPublisher::AddPaid(Json& orders, int32_t payId, const std::string& userData) {
    const auto count = static_cast<int64_t>(CountPaid() + 1);
    const std::string tradeId = MakeId("order", count);
    Json paid;
    paid["id"] = int64_t{payId};
    paid["userdata"] = userData;
    orders["count"] = count;
    orders["paid"][tradeId] = paid;
    return tradeId;
}

void LocalPublisher::Pay(const Parameters& order, const Engine::Callback<const PublisherOrder&>& reply) {
    PublisherOrder answer{Answers == Mood::Failing ? PayStatus::PayNetError : Payments};
    Engine::TryParse(ValueOf(order, "id"), answer.PayId);
    answer.UserData = ValueOf(order, "userdata");
    if (answer.Status == PayStatus::PaySuccess) {
        Json orders = ReadOwnFile(OrdersFile);
        answer.TradeId = AddPaid(orders, answer.PayId, answer.UserData);
        WriteOwnFile(OrdersFile, orders);
    }
    Later([reply, answer] { reply(answer); });
}

static Json PaidIn(const Json& orders) {
    const Json* paid = orders.Find("paid");
    return paid && paid->IsObject() ? *paid : Json::NewObject();
}

void LocalPublisher::OnLostOrder(const Engine::Callback<const PublisherOrder&>& handler) {
    const Json paid = PaidIn(ReadOwnFile(OrdersFile));
    for (const auto& [tradeId, order] : paid.GetMembers()) try {
            const PublisherOrder lost{PayStatus::PaySuccess,
                                      static_cast<int32_t>(Need(order, "id").AsInteger()),
                                      Need(order, "userdata").AsText(), tradeId};
            Later([handler, lost] { handler(lost); });
        } catch (const Engine::Error& fault) {  // the other orders are still delivered
            Engine::Console::Warning("The order " + tradeId + " is damaged: " + fault.what());
        }
}

void LocalPublisher::ConfirmOrder(const std::string& tradeId) {
    Json orders = ReadOwnFile(OrdersFile), left = Json::NewObject();
    const Json paid = PaidIn(orders);
    for (const auto& [id, order] : paid.GetMembers())
        if (id != tradeId) left[id] = order;
    orders["paid"] = left;
    WriteOwnFile(OrdersFile, orders);
}

size_t LocalPublisher::CountPaid() {
    const Json orders = ReadOwnFile(OrdersFile);
    const Json* count = orders.Find("count");
    return count ? static_cast<size_t>(count->AsInteger()) : 0;
}
size_t LocalPublisher::CountUnconfirmed() {
    return PaidIn(ReadOwnFile(OrdersFile)).GetMembers().size();
}

void LocalPublisher::RedeemGiftCode(const std::string& code, const GiftCodeReply& reply) {
    static constexpr int32_t Success = 200, NetError = 404, Repeat = 407, Unknown = 408;
    Json orders = ReadOwnFile(OrdersFile);
    const auto known = GiftCodes.find(code);
    const Json* codes = orders.Find("codes");
    const Json* used = codes ? codes->Find(code) : nullptr;
    std::string order = used && used->IsText() ? used->AsText() : "";
    int32_t state = Success;
    if (Answers == Mood::Failing)
        state = NetError;
    else if (known == GiftCodes.end())
        state = Unknown;
    else if (used && !PaidIn(orders).Find(order))  // a gift whose order isn't confirmed yet is given again
        state = Repeat;
    else if (!used) {
        order = AddPaid(orders, known->second, PublisherOrder::GiftCode);
        orders["codes"][code] = order;
        WriteOwnFile(OrdersFile, orders);
    }
    const std::string payId = state == Success ? Engine::ToText(known->second) : "";
    Later([reply, state, payId, order] { reply(state, payId, order); });
}

// ---- Real names. A card's number holds the birthday: 18 characters, from the seventh on as 19991231. ----------------

void LocalPublisher::Certify(const std::string& name, const std::string& cardId,
                             const CertificationReply& reply) {
    static constexpr int32_t Good = 0, Wrong = -1;
    int32_t birthYear = 0;
    const bool isGood = Answers == Mood::Fine && !name.empty() && cardId.size() == 18 &&
                        Engine::TryParse(cardId.substr(6, 4), birthYear) && birthYear > 1900;
    const CloudFolder::Lock lock;
    const int32_t year = _clock.Now().Parts().Year;
    const int32_t state = isGood ? Good : Wrong, age = isGood ? year - birthYear : 0;
    Later([=] { reply(state, state == Good ? "" : "the name and the number don't fit", age); });
}

void LocalPublisher::SendEvent(const std::string& id, const Parameters& parameters) {
    Statistics.emplace_back(id, parameters);
    if (Statistics.size() > KeptStatistics) Statistics.pop_front();
}

void LocalPublisher::ExitGame() {
    Engine::Device::Current().RequestQuit();
}

}  // namespace Services
