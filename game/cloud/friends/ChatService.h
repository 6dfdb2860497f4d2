// Connects to a chat, and fires `NewChatMessage` for new messages. The game doesn't use it yet.
#pragma once

#include <set>

#include "framework/app/AsyncUpdater.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/friends/ChatRecords.h"

namespace Zadodir {

struct NewChatMessage {
    ChannelMessage Message;
};

class ChatService final : public Engine::Referable {
public:
    template <class T = void>
    using Promise = Engine::Promise<T>;
    using Messages = std::vector<ChannelMessage>;

    explicit ChatService(const Tarvik::IJsonSerializer& serializer)
        : _serializer(serializer), _api(serializer) {}

    void Update();  // must be called in each frame
    void Reset();   // stops listening for new messages

    Promise<std::vector<ChatChannel>> GetSubscribedChannels(const std::string& type) const;
    Promise<Messages> ConnectToChannel(const std::string& id, int32_t recentMessageCount);
    Promise<> DisconnectFromChannel(const std::string& id);
    Promise<> SendMessage(const std::string& channelId, const std::string& messageText,
                          const std::string& type, const std::vector<std::string>& parameters) const;

private:
    static constexpr float ReconnectionInterval = 5;  // seconds
    static constexpr int32_t MostMissedMessages = 100;

    struct ChatChannelState {
        std::string ChannelId;
        std::set<std::string> RecordedMessages;  // the ids of messages that were fired or returned
        bool IsConnectionInProgress = true;
        bool ShouldReconnect = false;
    };

    Promise<> EnsureRttStatus();
    Promise<> EnableRtt();
    Promise<Messages> ConnectToChannelInternal(const std::string& id, int32_t recentMessageCount);
    void OnRttEnabled();
    void OnRttDisabled();
    void Reconnect();
    void OnChatMessage(const std::string& json);
    void OnChatMessage(const ChannelMessage& message);

    const Tarvik::IJsonSerializer& _serializer;
    ApiCallRunner _api;
    Tarvik::CustomTimer _connectionTimer{ReconnectionInterval};
    std::optional<ChatChannelState> _state;  // the chat whose connection is kept
};

}  // namespace Zadodir
