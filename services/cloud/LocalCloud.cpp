#include "services/cloud/LocalCloud.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/time/Task.h"
#include "framework/storage/CredentialStorage.h"
#include "services/cloud/local/Accounts.h"
#include "services/cloud/local/CloudCall.h"

namespace Services {

using Engine::Json;
using Tarvik::CredentialStorage;

static constexpr const char* IdentityKey = "cloud_identity";
static constexpr const char* SigningIn = "BrainCloudWrapper";

static const std::map<std::string_view, const CloudHandlers& (*)()> Handlers = {
    {SigningIn, &AccountHandlers},
    {"BrainCloudIdentity", &AccountHandlers},
    {"BrainCloudPlayerState", &AccountHandlers},
    {"BrainCloudCustomEntity", &EntityHandlers},
    {"BrainCloudSocialLeaderboard", &BoardHandlers},
    {"BrainCloudTournament", &TournamentHandlers},
    {"BrainCloudScript", &ScriptHandlers},
    {"BrainCloudGlobalFile", &FileHandlers},
    {"BrainCloudProfanity", &CheckHandlers},
    {"BrainCloudAppStore", &CheckHandlers},
    {"BrainCloudGroup", &GroupHandlers},
    {"BrainCloudFriend", &FriendHandlers},
    {"BrainCloudChat", &ChatHandlers},
    {"BrainCloudRTT", &ChatHandlers},
};

// ---- This device -------------------------------------------------------------------------------------

LocalCloud::LocalCloud() {
    Reset();
}

void LocalCloud::Reset() {
    ++_generation;
    _session = {};
    _player = {};
    _onRealTimeEnd = {};
    _heard.clear();
    _identity = {};
    if (!Engine::Service<Engine::FileSystem>::Exists()) return;
    const std::string kept = CredentialStorage::GetString(IdentityKey);
    if (!kept.empty()) try {
            const Json identity = Json::Parse(kept, IdentityKey);
            _identity = {TextAt(identity, "profile"), TextAt(identity, "anonymous"),
                         TextAt(identity, "type")};
            _player = TextAt(identity, "player");
        } catch (const Engine::Error&) {  // the error isn't logged, because its message may quote the key
            Engine::Console::Warning("Who plays in the cloud can't be read");
        }
}

void LocalCloud::SetIdentity(const CloudIdentity& identity) {
    if (identity.ProfileId != _player) _session.clear();
    if (std::exchange(_identity, identity) == identity || !Engine::Service<Engine::FileSystem>::Exists())
        return;
    if (identity == CloudIdentity()) return CredentialStorage::DeleteKey(IdentityKey);
    Json kept;
    kept["profile"] = identity.ProfileId;
    kept["anonymous"] = identity.AnonymousId;
    kept["type"] = identity.AuthenticationType;
    kept["player"] = _player;  // whose places on boards follow to `identity` once it is opened
    CredentialStorage::SetString(IdentityKey, kept.ToText());
}

void LocalCloud::PassTime(double seconds) {
    const CloudFolder::Lock lock;
    _clock.Pass(seconds);
}

// ---- Asking ------------------------------------------------------------------------------------------

void LocalCloud::Later(float seconds, const std::function<void()>& call) {
    static constexpr float Shortest = 0.001f;  // seconds; answers never come inside the request itself
    const auto unlessReset = [this, call, generation = _generation] {
        if (generation == _generation) call();
    };
    Engine::Tasks::Current().CallAfter(this, std::max(seconds, Shortest), {this, unlessReset},
                                       Engine::TimeKind::Real);
}

CloudMood LocalCloud::MoodOf(const std::string& service) const {
    const auto own = Moods.find(service);
    CloudMood mood = own == Moods.end() ? Mood : own->second;
    if (!Engine::Device::Current().IsOnline()) mood.Answers = CloudAnswers::Away;
    return mood;
}

void LocalCloud::Send(const std::string& service, const std::string& operation, const Json& arguments,
                      const Success& success, const Failure& failure) {
    const CloudMood mood = MoodOf(service);
    if (mood.Answers == CloudAnswers::Away)
        return Later(TimeUntilTimeout,
                     [failure] { failure(503, CloudReason::NetworkTimeout, "The cloud can't be reached"); });
    Answer answer{mood.Status, mood.Code, "out of order"};
    if (mood.Answers != CloudAnswers::Failing) answer = Do(service, operation, arguments);
    if (mood.Answers == CloudAnswers::Lost) return;
    if (mood.Answers == CloudAnswers::Garbled) answer.Text.resize(answer.Text.size() / 2);
    // Of several sign-ins under way, only the one that was sent last opens a session.
    const int signIn = service == SigningIn ? ++_signIns : 0;
    const auto tell = [this, service, operation, arguments, answer, success, failure, signIn] {
        if (signIn == 0 || signIn == _signIns) Hear(service, operation, arguments, answer, failure);
        if (answer.Status == 200)
            success(answer.Text);
        else
            failure(answer.Status, answer.Code, answer.Text);
    };
    for (int32_t i = 0; i < mood.Count; ++i) Later(mood.Delay, tell);
}

LocalCloud::Answer LocalCloud::Do(const std::string& service, const std::string& operation,
                                  const Json& arguments) {
    try {
        if (service != SigningIn && _session.empty())
            throw CloudRefusal(CloudReason::NoSession, "There is no session", 403);
        const CloudFolder::Lock lock;
        if (service != SigningIn && ReadAccount(_player).GetMembers().empty())
            throw CloudRefusal(CloudReason::NoSession, "There is no such player any more", 403);
        Json answer;
        answer["data"] =
            Handlers.at(service)().at(operation)({arguments, _player, _clock.Milliseconds(), _identity});
        answer["status"] = 200;
        return {.Text = answer.ToText()};
    } catch (const CloudRefusal& refusal) {
        return {refusal.Status, refusal.Code, refusal.what()};
    } catch (const Engine::ParseError& fault) {  // the message may quote secrets
        return {500, 0, Engine::Format("A record can't be read in line {0}", fault.Line())};
    } catch (const std::exception& fault) {
        return {500, 0, fault.what()};
    }
}

// ---- What an answer changes on this device -----------------------------------------------------------

void LocalCloud::Hear(const std::string& service, const std::string& operation, const Json& arguments,
                      const Answer& answer, const Failure& failure) {
    static constexpr int32_t Ends[] = {CloudReason::SessionExpired, CloudReason::NoSession,
                                       CloudReason::SessionLoggedOut};
    if (std::ranges::find(Ends, answer.Code) != std::end(Ends)) _session.clear();
    if (answer.Status != 200) return;
    if (operation == "EnableRTT") return BeginRealTime(failure);
    if (operation == "ChannelDisconnect") _heard.erase(Need(arguments, "channelId").AsText());
    if (service != SigningIn && operation != "ChannelConnect") return;
    try {
        const Json read = Json::Parse(answer.Text);
        if (service == SigningIn)
            OpenSession(Need(read, "data"));
        else
            _heard[Need(arguments, "channelId").AsText()] = NumberAt(read, "data.lastMessage");
    } catch (const Engine::Error&) {  // the answer may be garbled
    }
}

void LocalCloud::OpenSession(const Json& login) {
    _session = TextAt(login, "sessionId");
    _player = TextAt(login, "profileId");
    _identity = {};  // so that `SetIdentity` keeps the new player, too
    SetIdentity({_player, TextAt(login, "anonymousId"), TextAt(login, "authenticationType")});
}

// ---- What comes unasked ------------------------------------------------------------------------------

void LocalCloud::BeginRealTime(const Failure& onEnd) {
    const bool isNew = !IsRealTimeEnabled();
    _onRealTimeEnd = onEnd;
    if (isNew) ListenToChat();
}

void LocalCloud::EndRealTime() {
    _heard.clear();  // after this, the game has to connect to the channels again
    if (const Failure onEnd = std::exchange(_onRealTimeEnd, {}))
        onEnd(503, CloudReason::NetworkTimeout, "The connection is lost");
}

void LocalCloud::ListenToChat() {
    static constexpr float Interval = 0.5f;
    if (!IsRealTimeEnabled()) return;
    if (MoodOf("BrainCloudRTT").Answers == CloudAnswers::Away) return EndRealTime();
    // ListenToChat is scheduled again before OnChatMessage is called, which may throw.
    Later(Interval, [this] { ListenToChat(); });
    for (auto& [channel, heard] : std::map(_heard)) {
        const std::vector<Json> messages = ChatMessagesAfter(channel, heard);
        _heard[channel] += std::ssize(messages);
        for (const Json& message : messages) {
            Json news;
            news["service"] = "chat";
            news["operation"] = "INCOMING";
            news["data"] = message;
            // A copy, because the listener may remove itself.
            if (const auto tell = OnChatMessage) tell(news.ToText());
        }
    }
}

// ---- Reading JSON ------------------------------------------------------------------------------------

const Json* ValueAt(const Json& record, std::string_view path) {
    const Json* value = &record;
    for (std::string_view step : Engine::Split(path, '.'))
        if (value) value = value->Find(step);
    return value;
}
int64_t NumberAt(const Json& record, std::string_view path) {
    const Json* value = ValueAt(record, path);
    return value && value->IsNumber() ? value->AsInteger() : 0;
}
std::string TextAt(const Json& record, std::string_view path) {
    const Json* value = ValueAt(record, path);
    return value && value->IsText() ? value->AsText() : "";
}

bool CloudCall::Flag(std::string_view argument, bool fallback) const {
    const Json* flag = Arguments.Find(argument);
    return flag ? flag->AsBool() : fallback;
}
Json CloudCall::Parsed(std::string_view argument) const {
    const Json value = Json::Parse(Text(argument), std::string(argument));
    if (!value.IsObject()) throw CloudRefusal(CloudReason::Refused, std::string(argument) + " is no object");
    return value;
}

}  // namespace Services
