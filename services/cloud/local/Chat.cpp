// Operations on chat channels. "clan:kitchen" is the channel "kitchen" of the type "clan".
#include "engine/core/Text.h"
#include "services/cloud/local/Accounts.h"

namespace Services {

using Engine::Json;

static constexpr const char* Kind = "channels";
static constexpr size_t KeptMessages = 200;

static Json ReadChannel(const std::string& id) {
    Json channel = CloudFolder::Read(Kind, id);
    for (const char* list : {"messages", "members"})
        if (!channel.Find(list)) channel[list] = Json::NewList();
    return channel;
}

// ---- New messages ------------------------------------------------------------------------------------

std::vector<Json> ChatMessagesAfter(const std::string& channel, int64_t number) {
    const Json record = ReadChannel(channel);
    std::vector<Json> messages = Need(record, "messages").GetItems();
    const int64_t fresh = std::clamp<int64_t>(NumberAt(record, "count") - number, 0, std::ssize(messages));
    messages.erase(messages.begin(), messages.end() - fresh);
    return messages;
}

// ---- Operations --------------------------------------------------------------------------------------

static bool IsMember(const Json& channel, const std::string& player) {
    return std::ranges::any_of(Need(channel, "members").GetItems(),
                               [&](const Json& each) { return each.AsText() == player; });
}

static Json GetSubscribedChannels(const CloudCall& call) {
    Json channels = Json::NewList();
    for (const std::string& id : CloudFolder::Ids(Kind)) {
        const Json channel = ReadChannel(id);
        const std::string type = id.substr(0, id.find(':')), code = id.substr(id.find(':') + 1);
        if (!IsMember(channel, call.Player) ||
            (call.Text("channelType") != "all" && call.Text("channelType") != type))
            continue;
        Json each;
        each["id"] = id;
        each["type"] = type;
        each["code"] = code;
        each["name"] = code;
        each["stats"]["messageCount"] = std::ssize(Need(channel, "messages").GetItems());
        each["stats"]["memberCount"] = std::ssize(Need(channel, "members").GetItems());
        channels.Add(each);
    }
    Json data;
    data["channels"] = channels;
    return data;
}

static Json ChannelConnect(const CloudCall& call) {
    const std::string& id = call.Text("channelId");
    Json channel = ReadChannel(id);
    if (!IsMember(channel, call.Player)) channel["members"].Add(call.Player);
    CloudFolder::Write(Kind, id, channel);
    Json::Items messages = channel["messages"].GetItems();
    std::erase_if(messages, [](const Json& message) { return !Need(message, "isRecorded").AsBool(); });
    const int64_t most = std::clamp<int64_t>(call.Number("maxReturn"), 0, std::ssize(messages));
    messages.erase(messages.begin(), messages.end() - most);
    Json data;
    data["messages"] = Json::NewList();
    data["messages"].GetItems() = messages;
    data["lastMessage"] = NumberAt(channel, "count");
    return data;
}

static Json ChannelDisconnect(const CloudCall& call) {
    Json channel = ReadChannel(call.Text("channelId"));
    std::erase_if(channel["members"].GetItems(),
                  [&](const Json& each) { return each.AsText() == call.Player; });
    CloudFolder::Write(Kind, call.Text("channelId"), channel);
    return Json::NewObject();
}

static Json PostChatMessage(const CloudCall& call) {
    const std::string& id = call.Text("channelId");
    Json channel = ReadChannel(id);
    if (!IsMember(channel, call.Player)) throw CloudRefusal(CloudReason::Refused, "The player isn't there");
    const int64_t number = NumberAt(channel, "count") + 1;
    Json message;
    message["date"] = call.Now;
    message["ver"] = 1;
    message["msgId"] = Engine::ToText(number);
    message["chId"] = id;
    message["from"]["id"] = call.Player;
    message["from"]["name"] = TextAt(ReadAccount(call.Player), "name");
    message["content"] = call.Parsed("jsonContent");
    message["isRecorded"] = call.Flag("recordInHistory");
    channel["count"] = number;
    Json::Items& messages = channel["messages"].GetItems();
    messages.push_back(message);
    if (messages.size() > KeptMessages) messages.erase(messages.begin());
    CloudFolder::Write(Kind, id, channel);
    Json data;
    data["msgId"] = message["msgId"];
    return data;
}

const CloudHandlers& ChatHandlers() {
    static const CloudHandlers handlers = {
        {"GetSubscribedChannels", &GetSubscribedChannels},
        {"ChannelConnect", &ChannelConnect},
        {"ChannelDisconnect", &ChannelDisconnect},
        {"PostChatMessage", &PostChatMessage},
        {"EnableRTT", [](const CloudCall&) { return Json::NewObject(); }},
    };
    return handlers;
}

}  // namespace Services
