// Channels and messages of the chat between players, in the form that the cloud uses.
#pragma once

#include "engine/data/JsonRecord.h"

namespace Zadodir {

struct ChannelStats {
    int32_t messageCount = 0, memberCount = 0, listenerCount = 0;

    static void Describe(Engine::Fields<ChannelStats>& f) {
        f.Value("messageCount", &ChannelStats::messageCount);
        f.Value("memberCount", &ChannelStats::memberCount);
        f.Value("listenerCount", &ChannelStats::listenerCount);
    }
};
// `id` is the value that `ChatService` takes as the channel to connect to, leave or post in.
struct ChatChannel {
    std::string id, type, code, name, desc;
    ChannelStats stats;

    static void Describe(Engine::Fields<ChatChannel>& f) {
        f.Value("id", &ChatChannel::id);
        f.Value("type", &ChatChannel::type);
        f.Value("code", &ChatChannel::code);
        f.Value("name", &ChatChannel::name);
        f.Value("desc", &ChatChannel::desc);
        f.Value("stats", &ChatChannel::stats);
    }
};
// The cloud wraps the list in an object; `GetSubscribedChannels` unwraps it for the caller.
struct ChatChannels {
    std::vector<ChatChannel> channels;

    static void Describe(Engine::Fields<ChatChannels>& f) { f.List("channels", &ChatChannels::channels); }
};

struct MessageSender {
    std::string id, name;

    static void Describe(Engine::Fields<MessageSender>& f) {
        f.Value("id", &MessageSender::id);
        f.Value("name", &MessageSender::name);
    }
};
// Used in both directions: `SendMessage` writes it as JSON, and incoming messages carry it.
// `SendMessage` fills it by position, so the order of the members matters: swapping `content_type`
// and `text`, both strings, would still compile but send them the wrong way round.
struct MessageContent {
    std::string content_type;
    std::vector<std::string> custom_params;
    std::string text;

    static void Describe(Engine::Fields<MessageContent>& f) {
        f.Value("content_type", &MessageContent::content_type);
        f.List("custom_params", &MessageContent::custom_params);
        f.Value("text", &MessageContent::text);
    }
};
struct ChannelMessage {
    // Needs 64 bits, since the milliseconds since 1970 passed the 32-bit limit of 4294967295
    // within the first two months.
    uint64_t date = 0;  // in milliseconds since 1970
    int64_t ver = 0;
    // `msgId` is what tells a missed message from a known one after a reconnection.
    std::string msgId, chId;
    MessageSender from;
    MessageContent content;

    static void Describe(Engine::Fields<ChannelMessage>& f) {
        f.Value("date", &ChannelMessage::date);
        f.Value("ver", &ChannelMessage::ver);
        f.Value("msgId", &ChannelMessage::msgId);
        f.Value("from", &ChannelMessage::from);
        f.Value("chId", &ChannelMessage::chId);
        f.Value("content", &ChannelMessage::content);
    }
};
// The answer to "ChannelConnect", with the channel's recent messages.
struct ChannelMessages {
    std::vector<ChannelMessage> messages;

    static void Describe(Engine::Fields<ChannelMessages>& f) {
        f.List("messages", &ChannelMessages::messages);
    }
};

// A message that the cloud sends without a request.
template <class T>
struct RttMessage {
    // These two say what `data` is about, so check them before using it; chat messages have "chat"
    // and "INCOMING".
    std::string service, operation;
    T data;

    static void Describe(Engine::Fields<RttMessage>& f) {
        f.Value("service", &RttMessage::service);
        f.Value("operation", &RttMessage::operation);
        f.Value("data", &RttMessage::data);
    }
};

}  // namespace Zadodir
