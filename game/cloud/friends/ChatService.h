// Follows one chat at a time. What the others write comes as NewChatMessage; what they wrote before is what connecting
// answers. When the connection is lost it looks for a new one by itself, and tells what was missed.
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

    void Update();  // in each frame
    void Reset();   // it hears no more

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
        std::set<std::string> RecordedMessages;  // the ids of those that were told already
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

    const Tarvik::IJsonSerializer& _serializer;  // lives as long as the game
    ApiCallRunner _api;
    Tarvik::CustomTimer _connectionTimer{ReconnectionInterval};
    std::optional<ChatChannelState> _state;  // of the chat that it follows
};

}  // namespace Zadodir
