/*
 * Follows one chat channel and fires an event for messages that arrive over the real-time
 * connection. Connecting stores the channel in `_state`, makes sure that the connection is on and
 * then asks for recent messages, which go to the caller instead of being fired. When the
 * connection is lost, a flag in `_state` makes `Update` start a reconnection, which fires what was
 * missed. Leaving the channel clears `_state` and so ends these attempts.
 */
#include "game/cloud/friends/ChatService.h"

#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;
using Tarvik::Log;
using Tarvik::LogTag;

static constexpr const char* Service = "BrainCloudChat";

Promise<std::vector<ChatChannel>> ChatService::GetSubscribedChannels(const std::string& type) const {
    return _api.CallForData<ChatChannels>(Service, "GetSubscribedChannels", {{"channelType", type}})
        .Then([](const ChatChannels& answer) { return answer.channels; });
}

Promise<> ChatService::SendMessage(const std::string& channelId, const std::string& messageText,
                                   const std::string& type,
                                   const std::vector<std::string>& parameters) const {
    // The content travels as JSON text inside the request, and is recorded in the history so that
    // those who connect later can receive it.
    const MessageContent content{type, parameters, messageText};
    return _api.Call(Service, "PostChatMessage",
                     {{"channelId", channelId},
                      {"jsonContent", _serializer.ToJson(content, false)},
                      {"recordInHistory", true}});
}

// ---- Joining and leaving -----------------------------------------------------------------------------

Promise<ChatService::Messages> ChatService::ConnectToChannel(const std::string& id,
                                                             int32_t recentMessageCount) {
    // Starts with no recorded messages, and with the connection marked as in progress so that
    // `Update` doesn't start a second attempt meanwhile.
    _state = ChatChannelState{id};
    return EnsureRttStatus().Then([self = Engine::Ref<ChatService>(this), id, recentMessageCount] {
        if (!self) return Promise<Messages>::Rejected(OperationCancelledException("Nobody listens any more"));
        return self->ConnectToChannelInternal(id, recentMessageCount);
    });
}

Promise<ChatService::Messages> ChatService::ConnectToChannelInternal(const std::string& id,
                                                                     int32_t recentMessageCount) {
    // Remembers the returned messages, so that a reconnection doesn't fire them as new. The state
    // is checked because the channel may have been left before the answer came.
    const auto record = [self = Engine::Ref<ChatService>(this)](const ChannelMessages& answer) {
        for (const ChannelMessage& message : answer.messages)
            if (self && self->_state) self->_state->RecordedMessages.insert(message.msgId);
        return answer.messages;
    };
    return _api
        .CallForData<ChannelMessages>(Service, "ChannelConnect",
                                      {{"channelId", id}, {"maxReturn", recentMessageCount}})
        .Then(record);
}

Promise<> ChatService::DisconnectFromChannel(const std::string& id) {
    // Cleared before the call, so that a connection lost in the meantime doesn't bring the channel
    // back.
    _state.reset();
    return _api.Call(Service, "ChannelDisconnect", {{"channelId", id}});
}

void ChatService::Reset() {
    BrainCloudWrapperHolder::Instance().OnChatMessage = {};
}

// ---- The connection for incoming messages ------------------------------------------------------------

Promise<> ChatService::EnsureRttStatus() {
    return BrainCloudWrapperHolder::Instance().IsRealTimeEnabled() ? Promise<>::Resolved() : EnableRtt();
}

Promise<> ChatService::EnableRtt() {
    const Engine::Ref<ChatService> self = this;
    // A failure that follows a success means that the connection was lost.
    const auto enable = [self](const ApiCallHelper<Json>& call) {
        const auto succeed = [self, call](const std::string& json) {
            call.TryResolve(json);
            if (self) self->OnRttEnabled();
        };
        const auto fail = [self, call](int32_t status, int32_t code, const std::string& error) {
            // The first failure goes to the caller as a rejected promise; just a later one asks
            // for a reconnection.
            if (!call.TryReject(status, code, error) && self) self->OnRttDisabled();
        };
        BrainCloudWrapperHolder::Instance().Call("BrainCloudRTT", "EnableRTT",
                                                 {{"connectionType", "WEBSOCKET"}}, succeed, fail);
    };
    const auto listen = [self](const Json&) {
        // Assigned rather than added, so enabling the connection again doesn't make a message fire
        // twice.
        BrainCloudWrapperHolder::Instance().OnChatMessage = [self](const std::string& json) {
            if (self) self->OnChatMessage(json);
        };
    };
    return _api.Call<Json>("BrainCloudRTT", "EnableRTT", enable).Then(listen);
}

void ChatService::OnRttEnabled() {
    if (_state) _state->IsConnectionInProgress = false;
}

void ChatService::OnRttDisabled() {
    // Without a state the channel has been left, and there is nothing to restore.
    if (!_state) return;
    _state->IsConnectionInProgress = false;
    _state->ShouldReconnect = true;
}

void ChatService::Update() {
    if (!_state || !_state->ShouldReconnect || _state->IsConnectionInProgress) return;
    if (!Engine::Device::Current().IsOnline()) return;
    // The timer advances only while a reconnection is due and the device is online, so time spent
    // offline doesn't count towards the interval.
    if (_connectionTimer.UnscaledDeltaTick()) Reconnect();
}

void ChatService::Reconnect() {
    const Engine::Ref<ChatService> self = this;
    // A copy is needed, because `ConnectToChannel` replaces `_state` and its recorded ids.
    const std::set<std::string> known = _state->RecordedMessages;
    // The player may leave or change the channel before the answer arrives; its messages are then
    // dropped.
    const auto isFollowed = [self, id = _state->ChannelId] {
        return self && self->_state && self->_state->ChannelId == id;
    };
    // If a and b were known and the answer has a, b and c, just c is fired. The comparison must
    // use the old ids: the new state already holds all three by now. At most `MostMissedMessages`
    // are asked for, so older ones beyond that are not fired.
    const auto tellMissed = [=](const Messages& messages) {
        for (const ChannelMessage& message : messages)
            if (isFollowed() && !known.contains(message.msgId)) self->OnChatMessage(message);
    };
    const auto tryAgain = [=](const std::exception& failure) {
        Log::TraceException(failure, true);
        if (!isFollowed()) return;
        // The new state began empty. Without the old ids, the next attempt would fire messages
        // that the game has already had.
        self->_state->RecordedMessages.insert(known.begin(), known.end());
        // Sets the flag again, so that `Update` makes another attempt.
        self->OnRttDisabled();
    };
    ConnectToChannel(_state->ChannelId, MostMissedMessages).Then(tellMissed).Catch(tryAgain);
}

// ---- Incoming messages -------------------------------------------------------------------------------

void ChatService::OnChatMessage(const std::string& json) {
    RttMessage<ChannelMessage> message;
    if (!_serializer.TryParse(json, message))
        return Log::TraceErrorFormat(LogTag::BrainCloud, "{0}.{1}: failed to parse RTT message",
                                     "ChatService", "OnChatMessage");
    if (message.service != "chat" || message.operation != "INCOMING")
        return Log::TraceErrorFormat(LogTag::BrainCloud, "{0}.{1}: unexpected RTT message", "ChatService",
                                     "OnChatMessage");
    OnChatMessage(message.data);
}

void ChatService::OnChatMessage(const ChannelMessage& message) {
    Tarvik::EventManager::Fire(NewChatMessage{message});
    // Recorded so that `Reconnect` recognizes the message if the cloud returns it again.
    if (_state) _state->RecordedMessages.insert(message.msgId);
}

}  // namespace Zadodir
